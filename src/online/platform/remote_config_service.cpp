#include "online/platform/remote_config_service.h"

#include "online/platform/ask.h"
#include "platform/storage/key_value_storage.h"

namespace backend {
namespace {
const std::string cacheKey = "trvn:rc:r";
}  // namespace

RemoteConfigResource::PayloadState RemoteConfigResource::PayloadLoadedState() const {
  if (!PayloadDescription) return PayloadState::None;
  if (!Payload || !Payload->done()) return PayloadState::Pending;
  return Payload->data() ? PayloadState::Downloaded : PayloadState::Error;
}

std::string RemoteConfigResource::GetResourceValue(std::string_view key, std::string fallback) const {
  const auto found = ResourceData.find(key);
  return found == ResourceData.end() ? fallback : found->second;
}

bool RemoteConfigResource::LoadFromDataTree(const Json& json, ResourceState state) {
  const auto name = json.get<std::string>("resource_name"),
             version = json.get<std::string>("resource_version");
  if (!name || !version) return false;
  Name = *name;
  Version = *version;
  State = state;
  if (const auto settings = json.get<Json::Object>("key_values")) {
    ResourceData.clear();
    for (auto& [key, value] : *settings) {
      if (const auto* text = value.as<std::string>()) ResourceData[key] = *text;
    }
  }
  const Json* payload = json.find("payload");
  auto description = payload ? readPayload(*payload) : std::nullopt;
  const bool same = description && PayloadDescription && description->Hash == PayloadDescription->Hash &&
                    description->CRC == PayloadDescription->CRC;
  // The file has not changed: do not download it again.
  if (same) return true;
  PayloadDescription = std::move(description);
  Payload.reset();
  return true;
}

Json RemoteConfigResource::ToDataTree() const {
  Json settings = Json::Object();
  for (auto& [key, value] : ResourceData) settings[key] = value;
  Json json = Json::Object{
      {"resource_name", Name}, {"resource_version", Version}, {"key_values", std::move(settings)}};
  if (PayloadDescription) json["payload"] = PayloadDescription->ToDataTree();
  return json;
}

const RemoteConfigResource* RemoteConfigService::GetResource(const std::string& name) const {
  const auto found = m_resources.find(name);
  return found == m_resources.end() ? nullptr : &found->second;
}

void RemoteConfigService::loadCache() {
  m_resources.clear();
  const auto cache = platform::storage().TryGetValue<std::string>(cacheKey);
  if (!cache) return;
  try {
    const Json json = Json::Object{{"resources", readJson(*cache)}};
    for (const Json* entry : objectsIn(json, "resources")) {
      RemoteConfigResource resource;
      if (resource.LoadFromDataTree(*entry, RemoteConfigResource::ResourceState::LoadedOffline))
        m_resources[resource.Name] = std::move(resource);
    }
  } catch (const std::exception&) {
    // An invalid cache is ignored: the server sends everything again.
  }
}

online::AsyncOperation<bool> RemoteConfigService::RequestLatestConfig(bool forceGetAll) {
  m_isFromServer = m_configPayloadsLoaded = false;
  Json arguments = Json::Object{{"app_version_num", AppVersionForConfigs}, {"platform", "android"}};
  if (!forceGetAll) {
    Json& versions = arguments["resource_versions"] = Json::Object();
    for (auto& [name, resource] : m_resources) versions[name] = resource.Version;
  }
  const online::AsyncOperation<bool> operation;
  m_manager.SendRequest({"/app_config/get", std::move(arguments), {}},
                        [this, operation](const Answer& answer) {
                          if (!applyConfiguration(answer)) return operation.Fail();
                          m_waiting.push_back(operation);
                          update();
                        });
  return operation;
}

// Replaces the whole configuration by the answer, and starts to download missing files. Returns false,
// without a change, if the answer is invalid.
bool RemoteConfigService::applyConfiguration(const Answer& answer) {
  const Json* list = answer.Data.find("resources");
  if (!answer.IsSuccessful() || !list || !list->as<Json::List>()) return false;
  std::map<std::string, RemoteConfigResource> resources;
  Json cache = Json::List();
  for (const Json* json : objectsIn(answer.Data, "resources")) {
    const auto known = m_resources.find(json->get<std::string>("resource_name").value_or(""));
    RemoteConfigResource resource = known == m_resources.end() ? RemoteConfigResource() : known->second;
    if (!resource.LoadFromDataTree(*json, RemoteConfigResource::ResourceState::LoadedOnline)) continue;
    traceAnswer(resource);
    cache.add(resource.ToDataTree());
    resources[resource.Name] = std::move(resource);
  }
  m_resources = std::move(resources);
  auto& storage = platform::storage();
  storage.SetValue(cacheKey, cache.text());
  storage.Flush();
  m_isFromServer = true;
  startDownloads();
  return true;
}

online::AsyncOperation<bool> RemoteConfigService::DownloadConfigPayloads() {
  startDownloads();
  return m_waiting.emplace_back();
}

// Starts the missing downloads, and repeats those that have failed.
void RemoteConfigService::startDownloads() {
  for (auto& [name, resource] : m_resources) {
    if (!resource.PayloadDescription) continue;
    if (resource.Payload && resource.PayloadLoadedState() != RemoteConfigResource::PayloadState::Error)
      continue;
    auto description = *resource.PayloadDescription;
    description.URL = m_manager.reachableUrl(description.URL);
    resource.Payload = std::make_shared<Payload>(m_manager.transport(), description);
  }
}

// Completes all waiting operations as soon as no file is being downloaded any more.
void RemoteConfigService::update() {
  if (m_waiting.empty()) return;
  bool allCame = true;
  std::vector<PayloadDescription> described;
  for (auto& [name, resource] : m_resources) {
    if (resource.PayloadDescription) described.push_back(*resource.PayloadDescription);
    if (resource.Payload) resource.Payload->update();
    const auto state = resource.PayloadLoadedState();
    if (state == RemoteConfigResource::PayloadState::Pending) return;
    allCame &= state != RemoteConfigResource::PayloadState::Error;
  }
  m_configPayloadsLoaded = true;
  if (allCame) deletePayloadsExcept(described);  // removes files that only older configurations used
  for (auto& operation : std::exchange(m_waiting, {})) operation.Complete(allCame);
}
}  // namespace backend
