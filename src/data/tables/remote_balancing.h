#pragma once
#include <memory>

#include "data/tables/version.h"
#include "engine/content/resources.h"
#include "engine/scene/event.h"

namespace data {
// The built-in tables with those of an archive in place of their own. What the content check would refuse in
// them is thrown, and so is an archive that takes away what players may own.
std::unique_ptr<Resources> mergeTables(Resources& builtIn, std::string_view archive);

// Tables that the server offers in place of the built-in ones, taken over whole or not at all.
class RemoteBalancingManager {
 public:
  // The resource of the remote configuration, and its setting that names the version.
  static constexpr std::string_view BALANCING_RESOURCE_ID = "balancing_data";
  static constexpr std::string_view BALANCING_VERSION_ID = "balancing_version";
  static constexpr int BalancingDataVersion =
      9;  // of the tables' form, which requests and error messages tell

  explicit RemoteBalancingManager(Resources& builtIn) : m_builtIn(builtIn) {}

  // Takes over the archive that was downloaded. One that does not read right is logged and left alone, and so
  // is a version that is no version: the game starts with its own tables.
  void LoadRemoteBalancingData(std::string_view archive, std::string_view version);

  // What tables and the tutorial are read from.
  Resources& resources() { return m_downloaded ? *m_downloaded : m_builtIn; }

  // Of the data last taken over: it outlives this manager. 0.0.0 until there was any.
  static Version version();
  static inline Event<> OnBalancingDataUpdated;

 private:
  Resources& m_builtIn;
  std::unique_ptr<Resources> m_downloaded;
};
}  // namespace data
