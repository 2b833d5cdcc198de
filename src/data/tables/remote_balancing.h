#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "data/tables/version.h"
#include "engine/content/resources.h"
#include "engine/scene/event.h"

namespace data {
// Changed content that the server sends: archives of tables and of texts. An empty archive changes nothing.
struct SentContent {
  std::string_view tables, texts;
};

// Returns the built-in content with the sent changes. Throws if it has errors; `warn` gets the warnings.
std::unique_ptr<Resources> mergeContent(Resources& builtIn, const SentContent&,
                                        const std::function<void(std::string)>& warn);

// Returns a message for each new English text that no table uses: in most cases its key is misspelt.
std::vector<std::string> warningsAboutUnusedTexts(Resources& builtIn, Resources& merged);

// Replaces built-in tables and texts by those that the server offers. If a table has an error, replaces
// nothing.
class RemoteBalancingManager {
 public:
  // Name of the downloaded tables in the remote configuration.
  static constexpr std::string_view BALANCING_RESOURCE_ID = "balancing_data";
  // Name of the setting that contains the version of the downloaded tables.
  static constexpr std::string_view BALANCING_VERSION_ID = "balancing_version";
  // The version of the tables' format. The game sends it when it requests the remote configuration.
  static constexpr int BalancingDataVersion = 9;

  explicit RemoteBalancingManager(Resources& builtIn) : m_builtIn(builtIn) {}

  // Uses the downloaded content from now on. If it is invalid, logs an error and uses the built-in content.
  void LoadRemoteBalancingData(const SentContent&, std::string_view version);

  // Returns the content from which tables, texts and lessons are read.
  Resources& activeContent() { return m_downloaded ? *m_downloaded : m_builtIn; }
  // Returns the downloaded content; null while the built-in content is used.
  std::shared_ptr<Resources> downloaded() const { return m_downloaded; }

  // Returns the version of the downloaded tables that were used last; 0.0.0 if there were none.
  static Version version();
  static inline Event<> OnBalancingDataUpdated;

 private:
  Resources& m_builtIn;
  std::shared_ptr<Resources> m_downloaded;
};
}  // namespace data
