#pragma once
#include <filesystem>
#include <string>
#include <string_view>

// Random bytes that only this installation knows, made when they are first asked for. They lie in the home
// folder, where only its user can read them.
std::string installationSecret(std::string_view name, size_t size);

// The same for what outlives an installation: it lies in a folder of its own.
std::string loadOrCreateSecret(const std::filesystem::path& folder, std::string_view name, size_t size);
