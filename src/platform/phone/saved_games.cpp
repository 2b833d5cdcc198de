#include "platform/phone/saved_games.h"

#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/dates.h"
#include "engine/formats/json_records.h"
#include "engine/system/files.h"
#include "engine/system/log.h"
#include "engine/system/secrets.h"
#include "platform/phone/game_services.h"
#include "platform/phone/phone.h"

namespace platform {
namespace {
struct File {
  FreeText description;
  int64_t playedSeconds = 0;
  double modified = 0;
  FreeText data;  // the game's data, encrypted
  FIELDS(description, playedSeconds, modified, data)
};

std::string savedGamesSecret() {
  return loadOrCreateSecret(simulatedPhoneFolder() / "secrets", "saved-games", 32);
}

class BuiltInSavedGames : public SavedGames {
 public:
  void open(const std::string& name, std::function<void(std::optional<SavedGame>)> opened) override {
    const auto path = pathOf(name);
    if (!path) return opened({});
    try {
      waitForWrites();
      opened(readNewest(*path));
    } catch (const std::exception& e) {
      logWarning("The phone cannot read the saved game: " + std::string(e.what()));
      opened({});
    }
  }

  void commit(const std::string& name, SavedGame game, std::function<void(bool)> done) override {
    const auto path = pathOf(name);
    if (!path) return done(false);
    try {
      const File file{game.description, game.playedSeconds, systemTime(),
                      toBase64(encryptAndSign(game.data, savedGamesSecret()))};
      const auto cover = std::filesystem::path(*path).replace_extension(".png");
      if (!game.coverImage.empty() && readFileIfAny(cover) != game.coverImage)
        writeSecretUnsynced(cover, game.coverImage);
      writeInBackground(*path, toJson(file).text());
      std::filesystem::remove(std::filesystem::path(*path).replace_extension(".other.json"));
      done(!hasLastBackgroundWriteFailed(*path));
    } catch (const std::exception& e) {
      logWarning("The phone cannot write the saved game: " + std::string(e.what()));
      done(false);
    }
  }

 private:
  // Returns the file of a saved game; nothing if no player is signed in.
  static std::optional<std::filesystem::path> pathOf(const std::string& name) {
    const auto player = gameServices()->localPlayer();
    if (!player) return {};
    return simulatedPhoneFolder() / "saved-games" / toHex(player->id) / (name + ".json");
  }
  // Reads the newest version of a saved game.
  static SavedGame readNewest(const std::filesystem::path& path) {
    const SavedGame original = read(path);
    // If another phone has saved at the same time, its version is in this second file.
    const auto beside = std::filesystem::path(path).replace_extension(".other.json");
    return std::filesystem::exists(beside) ? newerOf(original, read(beside)) : original;
  }
  static SavedGame read(const std::filesystem::path& path) {
    const auto text = readFileIfAny(path);
    if (!text) return {};
    try {
      const auto file = fromJson<File>(readJson(*text, path.string()), path.string());
      return {.data = decryptAndVerify(fromBase64(file.data), savedGamesSecret()),
              .description = file.description,
              .playedSeconds = file.playedSeconds,
              .modified = file.modified};
    } catch (const std::runtime_error& e) {  // the file cannot be repaired: begin a new one
      logError(path.string() + " is damaged, and is now " + renameDamaged(path).string() + ": " + e.what());
      return {};
    }
  }
};
}  // namespace

std::unique_ptr<SavedGames>& savedGames() {
  static std::unique_ptr<SavedGames> games = std::make_unique<BuiltInSavedGames>();
  return games;
}
}  // namespace platform
