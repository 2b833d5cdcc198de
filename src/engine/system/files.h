#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Returns the bytes of a file; throws if it cannot be read.
std::string readFile(const std::filesystem::path&);
// Like readFile(), but returns none if there is no such file.
std::optional<std::string> readFileIfAny(const std::filesystem::path&);
// Returns the files directly in this folder, sorted by path.
std::vector<std::filesystem::path> filesIn(const std::filesystem::path& folder);

// Replaces the whole file or throws. A crash cannot leave it half written.
void writeFile(const std::filesystem::path&, std::string_view bytes);
// Like writeFile(), but only the user who runs the program can read the file.
void writeSecretFile(const std::filesystem::path&, std::string_view bytes);
// Like writeSecretFile(), but faster. A power cut may undo the change.
void writeSecretUnsynced(const std::filesystem::path&, std::string_view bytes);
// Replaces a file on another thread. Only this user can read it, and a power cut may undo the change.
void writeInBackground(const std::filesystem::path&, std::string bytes);
// Returns false if the last writeInBackground() of this file has failed.
bool hasNoFailedWrite(const std::filesystem::path&);
void waitForWrites();  // waits until all writeInBackground() are done; needed before such a file is read

// Adds ".damaged" to the file's name, and returns the new path.
std::filesystem::path renameDamaged(const std::filesystem::path&);

// Returns the folder in which this installation saves everything.
const std::filesystem::path& homeFolder();
void setHomeFolder(const std::filesystem::path&);
// Whether the home folder can be written to, and its disk has space.
bool isHomeWritable();
