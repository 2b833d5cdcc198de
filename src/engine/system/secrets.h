#pragma once
#include <string>
#include <string_view>

// Random bytes that only this installation knows, made when they are first asked for. They lie in the home
// folder, where only its user can read them.
std::string installationSecret(std::string_view name, size_t size);
