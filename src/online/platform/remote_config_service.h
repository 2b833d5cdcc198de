#pragma once
#include <map>

#include "online/async_operation.h"
#include "online/platform/payload.h"
#include "online/platform/request.h"

namespace backend {
class TrivaneManager;

// A named part of the remote configuration: settings, and possibly a file to download.
struct RemoteConfigResource {
  ENUM_MEMBER(PayloadState, None, Pending, Error, Downloaded)
  ENUM_MEMBER(ResourceState, NotInitialised, LoadedOffline, LoadedOnline)

  FreeText Name, Version;
  ResourceState State = ResourceState::NotInitialised;
  std::map<std::string, std::string, std::less<>> ResourceData;
  std::optional<backend::PayloadDescription> PayloadDescription;
  std::shared_ptr<backend::Payload>
      // Downloads the file that belongs to these settings, and holds its content. Null until the download
      // begins.
      Payload;
  // What the trace shows of a resource. `ResourceData` is left out, because it would be too long.
  FIELDS(Name, Version, State, PayloadDescription)

  PayloadState PayloadLoadedState() const;
  const std::string* payloadData() const { return Payload ? Payload->data() : nullptr; }
  std::string GetResourceValue(std::string_view key, std::string fallback = {}) const;

  // Returns false, and changes nothing, if the name or the version is missing.
  bool LoadFromDataTree(const Json&, ResourceState);
  Json ToDataTree() const;
};

// Downloads settings and files from the server, and keeps them on the device.
class RemoteConfigService {
 public:
  int AppVersionForConfigs = 0;  // version of the game's table format; set it before the first request

  explicit RemoteConfigService(TrivaneManager& manager) : m_manager(manager) {}

  // Requests the configuration and downloads its files. Returns whether all downloads have succeeded.
  online::AsyncOperation<bool> RequestLatestConfig(bool forceGetAll = false);

  // Starts the missing and failed downloads of the current configuration. Nothing in the game calls this yet.
  online::AsyncOperation<bool> DownloadConfigPayloads();

  const std::map<std::string, RemoteConfigResource>& Resources() const { return m_resources; }
  const RemoteConfigResource* GetResource(const std::string& name) const;
  // Whether the last RequestLatestConfig() has received the configuration, and all downloads have ended.
  bool ConfigLoadedFromServer() const { return m_isFromServer && m_configPayloadsLoaded; }
  bool ConfigPayloadsLoaded() const { return m_configPayloadsLoaded; }

  void loadCache();
  void update();

 private:
  bool applyConfiguration(const Answer&);
  void startDownloads();

  TrivaneManager& m_manager;
  std::map<std::string, RemoteConfigResource> m_resources;
  std::vector<online::AsyncOperation<bool>> m_waiting;  // operations that complete when all downloads end
  bool m_isFromServer = false, m_configPayloadsLoaded = false;
};
}  // namespace backend
