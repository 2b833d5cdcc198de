#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/formats/png.h"
#include "engine/system/preferences.h"

// All that the game keeps for a player, or has been told by his server, lies in a folder of that server's
// below SaveData in the home folder: another one can neither read nor change it, nor take its place.
void useServerFolder(std::string_view server);
std::filesystem::path persistentPath(const std::filesystem::path& filename);
Preferences& serverPreferences();  // preferences() are the device's

// Encrypted files say so at their beginning; only this installation can read them, and what they hold cannot
// be changed unnoticed.

// All or nothing. No: it is there and may not be overwritten, or the log says why.
bool SaveToPersistentStorage(std::string_view content, const std::filesystem::path& filename,
                             bool encrypt = true, bool overwrite = true);
// None if there is no such file, or if the log says that it is damaged, or plain where it should be
// encrypted.
std::optional<std::string> LoadFromPersistentStorage(const std::filesystem::path& filename,
                                                     bool isEncrypted = true);
// A copy of what is kept elsewhere, too, again and again: encrypted, and without waiting for the disk. No: it
// is better said again later.
bool SaveInBackground(std::string_view content, const std::filesystem::path& filename);

// A picture as it lies in memory, with its measures in a file beside it: NAME.meta.
bool SaveRawTextureToPersistentStorage(const Pixels&, const std::filesystem::path& filename,
                                       bool overwrite = true);
std::optional<Pixels> LoadRawTextureFromPersistentStorage(const std::filesystem::path& filename);
