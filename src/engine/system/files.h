#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Returns the bytes of a whole file. Throws an error with the path if it cannot be read.
std::string readFile(const std::filesystem::path&);
// Like readFile(), but returns none if there is no such file.
std::optional<std::string> readFileIfAny(const std::filesystem::path&);
// Returns the files directly in this folder, sorted by path. Empty if there is no such folder.
std::vector<std::filesystem::path> filesIn(const std::filesystem::path& folder);

// Replaces the file as a whole, or not at all: after a crash it has either the old bytes or the new ones.
// Creates its folder if that is missing. Throws if it fails.
void writeFile(const std::filesystem::path&, std::string_view bytes);
// Like writeFile(), but only the user who runs the program can read the file.
void writeSecretFile(const std::filesystem::path&, std::string_view bytes);
// Like writeSecretFile(), but does not wait for the disk: for data that is also stored elsewhere. After a
// power cut, the file may have its former bytes.
void writeSecretUnsynced(const std::filesystem::path&, std::string_view bytes);
// Like writeSecretUnsynced(), but on another thread, so that no frame has to wait. If several calls write the
// same file, it ends up with the bytes of the last call.
void writeInBackground(const std::filesystem::path&, std::string bytes);
// Returns false if the last writeInBackground() of this file has failed. Then its bytes are lost, and should
// be written again.
bool hasNoFailedWrite(const std::filesystem::path&);
void waitForWrites();  // waits until all writeInBackground() are done; needed before such a file is read

// Renames a damaged file, for example to "settings.json.damaged", so that its name is free for a new file and
// nothing is lost. Returns the new path.
std::filesystem::path renameDamaged(const std::filesystem::path&);

// Returns the folder for everything that this installation saves: the one that setHomeFolder() has set,
// otherwise one in the user's data folder.
const std::filesystem::path& homeFolder();
void setHomeFolder(const std::filesystem::path&);
// Whether the home folder can be written to, and the disk has space. Otherwise the game cannot be played.
bool isHomeWritable();
