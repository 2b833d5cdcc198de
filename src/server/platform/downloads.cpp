#include "server/platform/downloads.h"

#include "data/tables/remote_balancing.h"
#include "data/tables/version.h"
#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/system/files.h"
#include "engine/system/log.h"

namespace server {
namespace {
struct File {
  std::string name, version, bytes;

  bool isOlderThan(const File& other) const {
    return std::pair(data::Version::read(version), name) <
           std::pair(data::Version::read(other.version), other.name);
  }
};

// "balancing_data-1.0.2.json"; the highest version counts.
std::optional<File> findFile(const World& world, std::string_view resource) {
  std::optional<File> found;
  std::error_code none;
  for (auto& entry : std::filesystem::directory_iterator(world.downloads, none)) {
    const std::string name = entry.path().filename(), stem = entry.path().stem();
    const bool fits = stem == resource || stem.starts_with(std::string(resource) + "-");
    if (!fits || entry.path().extension() != ".json") continue;
    const std::string version = stem.size() > resource.size() ? stem.substr(resource.size() + 1) : "";
    const File file{name, version, {}};
    if (!found || found->isOlderThan(file)) found = file;
  }
  if (found) found->bytes = readFile(world.downloads / found->name);
  return found;
}

Json describe(const World& world, std::string_view resource) {
  Json json = Json::Object{{"resource_name", resource}, {"resource_version", "1"}};
  const auto file = findFile(world, resource);
  if (!file) return json;
  const std::string hash = toHex(sha256(file->bytes));
  json["resource_version"] = hash.substr(0, 8);
  if (!file->version.empty()) json["key_values"] = Json::Object{{"balancing_version", file->version}};
  json["payload"] = Json::Object{{"guid", hash.substr(0, 32)},
                                 {"id", 1},
                                 {"url", world.connection.address + std::string(downloadPath) + file->name},
                                 {"hash", hash},
                                 {"alias", resource},
                                 {"crc", crc32(file->bytes)},
                                 {"version", 1}};
  return json;
}

// An archive that games refuse is refused here, too.
void playByDownloads(World& world) {
  const auto archive = findFile(world, "balancing_data");
  const std::string hash = archive ? toHex(sha256(archive->bytes)) : "";  // it may change under its name
  if (std::exchange(world.tablesFrom, hash) == hash) return;
  world.tables = data::DatabaseSystem(::resources());
  if (!archive) return;
  try {
    world.tables = data::DatabaseSystem(*data::mergeTables(::resources(), archive->bytes));
  } catch (const std::exception& error) {
    logError(archive->name + " is not used: " + error.what());
  }
}

constexpr std::string_view resources[] = {"balancing_data", "localisation"};

// What the phone's shop sells. A file ProductCatalogue.json among the downloads takes the table's place.
std::string catalogue(const World& world) {
  if (const auto file = findFile(world, "ProductCatalogue")) return file->bytes;
  Json products = Json::List();
  for (auto& product : world.products) {
    Json listings = Json::List();
    for (auto& [name, id] : product.m_purchasing)
      listings.add(Json::Object{{"name", name}, {"GooglePlay", id}});
    products.add(Json::Object{{"identifier", product.m_id},
                              {"category", product.m_category},
                              {"description", product.m_description},
                              {"consumable", product.m_consumable},
                              {"purchaseInformation", std::move(listings)},
                              {"defaultPurchasing", product.m_purchasing.at(0).m_name}});
  }
  return Json(Json::Object{{"version", 1}, {"products", std::move(products)}}).text();
}

Json describeCatalogue(const World& world) {
  const std::string text = catalogue(world);
  return Json::Object{{"resource_name", "ProductCatalogue"},
                      {"resource_version", toHex(sha256(text)).substr(0, 8)},
                      {"key_values", Json::Object{{"catalogue", text}}}};
}
}  // namespace

Json::List resourceList(World& world) {
  playByDownloads(world);
  Json::List list;
  for (auto& resource : resources) list.push_back(describe(world, resource));
  list.push_back(describeCatalogue(world));
  return list;
}

// Only what the list names is handed out.
HttpResponse download(const World& world, std::string_view path) {
  path.remove_prefix(downloadPath.size());
  for (auto& resource : resources) {
    auto file = findFile(world, resource);
    if (file && file->name == path)
      return {.status = 200,
              .headers = {{"Content-Type", "application/json"}},
              .body = std::move(file->bytes),
              .error = {}};
  }
  return {.status = 404, .headers = {}, .body = {}, .error = {}};
}
}  // namespace server
