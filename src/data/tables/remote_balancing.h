#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "data/tables/version.h"
#include "engine/content/resources.h"
#include "engine/scene/event.h"

namespace data {
// What somebody who runs a server sends out in place of built-in content: an archive of tables and one of
// texts. An empty one changes nothing.
struct SentContent {
  std::string_view tables, texts;
};

// The built-in content with both in its place, or an error that says why neither is taken: what the content
// check refuses, or what would take something from players. `tell` hears what nothing reads.
std::unique_ptr<Resources> mergeContent(Resources& builtIn, const SentContent&,
                                        const std::function<void(std::string)>& tell);

// Texts that English has only since then, and that no table asks for: slips of the keyboard, mostly.
std::vector<std::string> textsWithoutUse(Resources& builtIn, Resources& merged);

// The content that the server offers in place of the built-in one, taken over whole or not at all.
class RemoteBalancingManager {
 public:
  // The resource of the remote configuration, and its setting that names the version.
  static constexpr std::string_view BALANCING_RESOURCE_ID = "balancing_data";
  static constexpr std::string_view BALANCING_VERSION_ID = "balancing_version";
  static constexpr int BalancingDataVersion =
      9;  // of the tables' form, which requests and error messages tell

  explicit RemoteBalancingManager(Resources& builtIn) : m_builtIn(builtIn) {}

  // Takes over what was downloaded. If it does not read right, or its version is none, it is logged and left
  // alone: the game starts with its own tables and texts.
  void LoadRemoteBalancingData(const SentContent&, std::string_view version);

  // What tables, texts and the tutorial are read from.
  Resources& resources() { return m_downloaded ? *m_downloaded : m_builtIn; }
  std::shared_ptr<Resources> downloaded() const { return m_downloaded; }  // none while all is built in

  // Of the data last taken over: it outlives this manager. 0.0.0 until there was any.
  static Version version();
  static inline Event<> OnBalancingDataUpdated;

 private:
  Resources& m_builtIn;
  std::shared_ptr<Resources> m_downloaded;
};
}  // namespace data
