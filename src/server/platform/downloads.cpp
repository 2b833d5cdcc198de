#include "server/platform/downloads.h"

#include <unistd.h>

#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/system/log.h"

namespace server {
namespace {
Json describeFile(const ServerContext& context, std::string_view resource, const SentFile& file) {
  Json json = Json::Object{{"resource_name", resource}, {"resource_version", "1"}};
  if (file.name.empty()) return json;
  json["resource_version"] = file.hash.substr(0, 8);
  if (!file.version.empty()) json["key_values"] = Json::Object{{"balancing_version", file.version}};
  json["payload"] = Json::Object{{"guid", file.hash.substr(0, 32)},
                                 {"id", 1},
                                 {"url", context.connection.address + std::string(downloadPath) + file.name},
                                 {"hash", std::string_view(file.hash)},
                                 {"alias", resource},
                                 {"crc", file.crc},
                                 {"version", 1}};
  return json;
}

// Returns a text that changes whenever a file in the folder changes.
std::string folderFingerprint(const std::filesystem::path& folder) {
  std::string state;
  std::error_code none;
  for (auto& entry : std::filesystem::directory_iterator(folder, none)) {
    std::error_code gone;  // ignored: the file may be deleted meanwhile
    state += entry.path().filename().string() + " " + std::to_string(entry.file_size(gone)) + " " +
             std::to_string(entry.last_write_time(gone).time_since_epoch().count()) +
             (::access(entry.path().c_str(), R_OK) == 0 ? "\n" : " closed\n");
  }
  return state;
}

// Returns the catalogue of products that are sold for money, from its file in downloads/ or else from
// ProductDatabase.
std::string catalogueText(const ServerContext& context) {
  if (!context.sent.catalogue.name.empty()) return context.sent.catalogue.bytes;
  Json products = Json::List();
  for (auto& product : context.table<data::ProductDatabase>()) {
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

Json describeCatalogue(const ServerContext& context) {
  const std::string text = catalogueText(context);
  return Json::Object{{"resource_name", "ProductCatalogue"},
                      {"resource_version", toHex(rawSha256(text)).substr(0, 8)},
                      {"key_values", Json::Object{{"catalogue", text}}}};
}
}  // namespace

void reloadDownloads(ServerContext& context) {
  if (const auto now = folderFingerprint(context.downloads); std::exchange(context.sentState, now) == now)
    return;
  context.sent = findNewestDownloads(context.downloads, logError);
  context.useContent(context.sent.content);
  for (auto* file : {&context.sent.texts, &context.sent.tables}) {
    if (!file->name.empty()) logInfo("Games can now download " + file->name);
  }
}

Json::List resourceList(ServerContext& context) {
  reloadDownloads(context);
  return {describeFile(context, "balancing_data", context.sent.tables),
          describeFile(context, "localisation", context.sent.texts), describeCatalogue(context)};
}

// Returns a file for download, or the status 404. Only files that the remote configuration names can be
// downloaded.
HttpResponse download(const ServerContext& context, std::string_view path) {
  path.remove_prefix(downloadPath.size());
  for (auto* file : {&context.sent.tables, &context.sent.texts}) {
    if (!path.empty() && file->name == path)
      return {
          .status = 200, .headers = {{"Content-Type", "application/json"}}, .body = file->bytes, .error = {}};
  }
  return {.status = 404, .headers = {}, .body = {}, .error = {}};
}
}  // namespace server
