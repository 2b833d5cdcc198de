#include "data/tables/archive.h"

#include <stdexcept>

#include "engine/formats/json.h"

namespace data {
namespace {
constexpr std::string_view assetFolder = "Assets/Resources/", ending = ".asset";

std::vector<std::string_view>& registeredResources() {
  static std::vector<std::string_view> resources;
  return resources;
}
}  // namespace

std::string writeArchiveAsJson(const Archive& archive) {
  Json json = Json::Object();
  for (auto& [resource, text] : archive)
    json[std::string(assetFolder) + resource + std::string(ending)] = text;
  return json.text();
}

Archive readArchive(std::string_view text) {
  const Json json = readJson(text, "archive");
  const auto* files = json.as<Json::Object>();
  if (!files) throw std::runtime_error("an archive must be a JSON object, not " + std::string(json.kind()));
  Archive archive;
  for (auto& [path, file] : *files) {
    const auto* content = file.as<std::string>();
    const std::string_view name = path;
    if (!content || !name.starts_with(assetFolder) || !name.ends_with(ending)) {
      throw std::runtime_error("archive: '" + path +
                               "' must be a text, with a name such as Assets/Resources/Data/NUF.asset");
    }
    archive[std::string(name.substr(assetFolder.size(), name.size() - assetFolder.size() - ending.size()))] =
        *content;
  }
  return archive;
}

bool registerReplaceable(std::string_view resource) {
  registeredResources().push_back(resource);
  return true;
}
const std::vector<std::string_view>& replaceableResources() { return registeredResources(); }
}  // namespace data
