#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Whole files as bytes. Errors name the path.
std::string readFile(const std::filesystem::path&);
std::optional<std::string> readFileIfAny(const std::filesystem::path&);  // none if there is no such file
// Those that lie right in a folder, sorted; none if there is no such folder.
std::vector<std::filesystem::path> filesIn(const std::filesystem::path& folder);

// All or nothing: after a crash the file holds either the old bytes or the new ones. Makes its folder.
void writeFile(const std::filesystem::path&, std::string_view bytes);
void writeSecretFile(const std::filesystem::path&, std::string_view bytes);  // only its user can read it
// The same, without waiting for the disk: of what is kept elsewhere, too. A loss of power may cost the newest
// bytes, and leaves those before.
void writeSecretUnsynced(const std::filesystem::path&, std::string_view bytes);
// That on another thread, for whoever draws the next frame: of each file the last bytes count.
void writeInBackground(const std::filesystem::path&, std::string bytes);
bool wasWritten(const std::filesystem::path&);  // no: its last bytes are lost, and better said again
void waitForWrites();                           // what that has begun: before somebody reads it

// Renames a damaged file, so that a new one can take its place and nothing is lost: "settings.json.damaged".
// Gives the new path.
std::filesystem::path renameDamaged(const std::filesystem::path&);

// Where profile and settings of this installation live: what was set, else the user's data folder.
const std::filesystem::path& homeFolder();
void setHomeFolder(const std::filesystem::path&);
bool isHomeWritable();  // there is room left in it, and it lets itself be written: else nobody can play
