#pragma once
#include <filesystem>
#include <string>
#include <string_view>

// Returns random bytes that this installation creates once and keeps secret.
std::string installationSecret(std::string_view name, size_t size);

// Returns the secret with this name, and creates it in `folder` if there is none.
std::string loadOrCreateSecret(const std::filesystem::path& folder, std::string_view name, size_t size);
