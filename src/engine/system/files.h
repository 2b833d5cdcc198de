#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Returns the bytes of a whole file. Throws if it cannot be read, with its path.
std::string readFile(const std::filesystem::path&);
std::optional<std::string> readFileIfAny(const std::filesystem::path&);  // none if there is no such file
// Returns the files directly in this folder, sorted by path. Empty if there is no such folder.
std::vector<std::filesystem::path> filesIn(const std::filesystem::path& folder);

// Replaces the whole file or nothing: after a crash it has either the old bytes or the new ones. Creates its
// folder, too.
void writeFile(const std::filesystem::path&, std::string_view bytes);
// Like writeFile(), but only the user who runs the program can read the file.
void writeSecretFile(const std::filesystem::path&, std::string_view bytes);
// Like writeSecretFile(), but does not wait for the disk: for data that is also stored elsewhere. A power cut
// may cost the newest bytes; the file then has those before.
void writeSecretUnsynced(const std::filesystem::path&, std::string_view bytes);
// Does what writeSecretUnsynced() does on another thread, so that no frame has to wait. If a file is written
// several times, the last bytes count.
void writeInBackground(const std::filesystem::path&, std::string bytes);
// Returns false if the last writeInBackground() of this file has failed. Then its bytes are lost, and should
// be written again.
bool wasWritten(const std::filesystem::path&);
void waitForWrites();  // waits for all writeInBackground(): call it before reading their files

// Renames a damaged file, for example to "settings.json.damaged", so that a new one can take its place and
// nothing is lost. Returns the new path.
std::filesystem::path renameDamaged(const std::filesystem::path&);

// The folder for everything that this installation saves: the one that was set, otherwise one in the user's
// data folder.
const std::filesystem::path& homeFolder();
void setHomeFolder(const std::filesystem::path&);
// Returns whether there are space and permission to save. Without them the game cannot be played.
bool isHomeWritable();
