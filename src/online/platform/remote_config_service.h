#pragma once
#include <map>

#include "online/async_operation.h"
#include "online/platform/payload.h"
#include "online/platform/request.h"

namespace backend {
class TrivaneManager;

// One named part of the configuration: settings, and perhaps a file to download.
struct RemoteConfigResource {
  ENUM_MEMBER(PayloadState, None, Pending, Error, Downloaded)
  ENUM_MEMBER(ResourceState, NotInitialised, LoadedOffline, LoadedOnline)

  FreeText Name, Version;
  ResourceState State = ResourceState::NotInitialised;
  std::map<std::string, std::string, std::less<>> ResourceData;
  std::optional<backend::PayloadDescription> PayloadDescription;
  std::shared_ptr<backend::Payload> Payload;        // none until the download has begun
  FIELDS(Name, Version, State, PayloadDescription)  // the settings would fill pages

  PayloadState PayloadLoadedState() const;
  const std::string* payloadData() const { return Payload ? Payload->data() : nullptr; }
  std::string GetResourceValue(std::string_view key, std::string fallback = {}) const;

  bool LoadFromDataTree(const Json&,
                        ResourceState);  // false, and nothing has changed, without name and version
  Json ToDataTree() const;
};

// What the server decides about this app without a new version of it. The last answer is kept for starts
// without a network.
class RemoteConfigService {
 public:
  int AppVersionForConfigs = 0;  // to be set before the first request

  explicit RemoteConfigService(TrivaneManager& manager) : m_manager(manager) {}

  // Complete once every download has ended; the result says whether all came. Fails if the server did not
  // answer: then everything stays as it was.
  online::AsyncOperation<bool> RequestLatestConfig(bool forceGetAll = false);

  // Only the files of what is known already, such as after a start without the platform.
  online::AsyncOperation<bool> DownloadConfigPayloads();

  const std::map<std::string, RemoteConfigResource>& Resources() const { return m_resources; }
  const RemoteConfigResource* GetResource(const std::string& name) const;
  bool ConfigLoadedFromServer() const { return m_isFromServer && m_configPayloadsLoaded; }  // all of it
  bool ConfigPayloadsLoaded() const { return m_configPayloadsLoaded; }

  void loadCache();
  void update();

 private:
  bool take(const Answer&);
  void startDownloads();

  TrivaneManager& m_manager;
  std::map<std::string, RemoteConfigResource> m_resources;
  std::vector<online::AsyncOperation<bool>> m_waiting;  // for downloads
  bool m_isFromServer = false, m_configPayloadsLoaded = false;
};
}  // namespace backend
