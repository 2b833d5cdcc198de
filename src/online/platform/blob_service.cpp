#include "online/platform/blob_service.h"

#include "online/platform/ask.h"

namespace backend {
namespace {
std::optional<BlobDescription> readBlob(const Json& json) {
  const auto path = json.get<std::string>("path");
  const auto id = json.get<int>("id");
  return path && id ? std::optional(BlobDescription{*path, *id}) : std::nullopt;
}
Json listOf(const std::vector<int>& ids) { return Json::List(ids.begin(), ids.end()); }
}  // namespace

online::AsyncOperation<BlobDescription> BlobService::GetNewBlob(const std::string& type,
                                                                const CognitoAuthDetails& cloud) {
  if (!m_manager.users.IsCurrentUserAuthenticated()) return failedOperation<BlobDescription>();
  return sendAsUser<BlobDescription>(
      m_manager, "/blob/get_new", Json::Object{{"type", type}, {"aws_identity", cloud.IdentityID}},
      [](const Answer& answer) { return answer.IsSuccessful() ? readBlob(answer.Data) : std::nullopt; });
}

online::AsyncOperation<BlobService::Blobs> BlobService::GetBlobs(const std::string& type) {
  if (!m_manager.users.IsCurrentUserAuthenticated()) return failedOperation<Blobs>();
  Json json = Json::Object();
  if (!type.empty()) json["type"] = type;
  return sendAsUser<Blobs>(m_manager, "/blob/get", std::move(json), [](const Answer& answer) {
    Blobs blobs;
    for (const Json* one : objectsIn(answer.Data, "blobs")) {
      if (auto blob = readBlob(*one)) blobs.push_back(std::move(*blob));
    }
    return blobs;
  });
}

online::AsyncOperation<> BlobService::DeleteBlobs(const std::string& type,
                                                  const std::optional<std::vector<int>>& specificIds,
                                                  const std::vector<int>& excludedIds) {
  if (!m_manager.users.IsCurrentUserAuthenticated()) return failedOperation<bool>();
  Json json = Json::Object{{"type", type}};
  if (specificIds) json["ids"] = listOf(*specificIds);
  if (!excludedIds.empty()) json["excluded_ids"] = listOf(excludedIds);
  return sendAsUser<bool>(m_manager, "/blob/delete", std::move(json), std::mem_fn(&Answer::IsSuccessful));
}
}  // namespace backend
