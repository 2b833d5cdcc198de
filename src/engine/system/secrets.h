#pragma once
#include <filesystem>
#include <string>
#include <string_view>

// Returns random bytes that only this installation knows. The first call with this name creates and stores
// them.
std::string installationSecret(std::string_view name, size_t byteCount);

// Like installationSecret(), but for secrets that must outlive the installation: they are stored in `folder`.
std::string loadOrCreateSecret(const std::filesystem::path& folder, std::string_view name, size_t byteCount);
