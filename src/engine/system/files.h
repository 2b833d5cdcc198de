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

// Replaces the whole file, or throws. After a crash, the file has either the old bytes or the new ones.
void writeFile(const std::filesystem::path&, std::string_view bytes);
// Like writeFile(), but only the user who runs the program can read the file.
void writeSecretFile(const std::filesystem::path&, std::string_view bytes);
// Like writeSecretFile(), but faster: after a power cut, the file may have its former bytes.
void writeSecretUnsynced(const std::filesystem::path&, std::string_view bytes);
// Calls writeSecretUnsynced() on another thread. Returns before the file is written.
void writeInBackground(const std::filesystem::path&, std::string bytes);
// Whether the last writeInBackground() of this file has failed. Write the bytes again then.
bool hasLastBackgroundWriteFailed(const std::filesystem::path&);
void waitForWrites();  // waits until all writeInBackground() are done; needed before such a file is read

// Renames a damaged file, so that a new one can take its place. Returns the new path.
std::filesystem::path renameDamaged(const std::filesystem::path&);

// Returns the folder for everything that this installation saves. By default it is in the user's data folder.
const std::filesystem::path& homeFolder();
void setHomeFolder(const std::filesystem::path&);
// Whether the home folder can be written to, and the disk has space. Otherwise the game cannot be played.
bool isHomeWritable();
