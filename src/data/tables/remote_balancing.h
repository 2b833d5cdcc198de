#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "data/tables/version.h"
#include "engine/content/resources.h"
#include "engine/scene/event.h"

namespace data {
// Archives of changed tables and texts that the server sends.
struct SentContent {
  std::string_view tables, texts;
};

// Returns the built-in content with the sent changes. Throws on errors, and passes warnings to `tell`.
std::unique_ptr<Resources> mergeContent(Resources& builtIn, const SentContent&,
                                        const std::function<void(std::string)>& tell);

// Returns a warning for each new English text that no table uses.
std::vector<std::string> warningsAboutUnusedTexts(Resources& builtIn, Resources& merged);

// Chooses between the built-in content and that from the server.
class RemoteBalancingManager {
 public:
  // Name of the downloaded tables in the remote configuration.
  static constexpr std::string_view BALANCING_RESOURCE_ID = "balancing_data";
  // Name of the value in the remote configuration that contains the tables' version.
  static constexpr std::string_view BALANCING_VERSION_ID = "balancing_version";
  static constexpr int BalancingDataVersion = 9;  // version of the tables' format

  explicit RemoteBalancingManager(Resources& builtIn) : m_builtIn(builtIn) {}

  // Uses this content if it is valid, and otherwise the built-in content.
  void LoadRemoteBalancingData(const SentContent&, std::string_view version);

  // Returns the content from which tables, texts and lessons are read.
  Resources& activeContent() { return m_downloaded ? *m_downloaded : m_builtIn; }
  // Returns the downloaded content; null while the built-in content is used.
  std::shared_ptr<Resources> downloaded() const { return m_downloaded; }

  // Returns the version of the last downloaded content that was valid; 0.0.0 if there was none.
  static Version version();
  static inline Event<> OnBalancingDataUpdated;

 private:
  Resources& m_builtIn;
  std::shared_ptr<Resources> m_downloaded;
};
}  // namespace data
