#include "screens/options/credits.h"

#include "core/pools/spawn_pool.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/menus.h"
#include "engine/screens/smart_text.h"
#include "player/tables/database.h"
#include "ui/widgets/auto_scroll.h"
#include "ui/widgets/words.h"

namespace PlayerView {
DEFINE_COMPONENT(CreditsPopupContent)

std::string CreditsPopupContent::title() const { return data::L("UI_PROMPT_CREDITS"); }

void CreditsPopupContent::created() {
  using EntryType = data::CreditsData::EntryType;
  for (auto& original : {m_headerTemplate, m_nameTemplate, m_spaceTemplate}) original->setActive(false);
  if (SmartText::showsSamples) return;
  for (auto& line : GameLogic::database<data::CreditsDatabase>()) {
    const auto& original = line.m_type == EntryType::Space   ? m_spaceTemplate
                           : line.m_type == EntryType::Title ? m_headerTemplate
                                                             : m_nameTemplate;
    const SceneObject& made = SpawnPool::Instance(scene())->Spawn(*original, *m_container);
    const auto label = made.findWithin<SmartText>();
    if (label && line.m_type == EntryType::Title)
      say(*label, std::string(line.m_id));
    else if (label)
      label->text = line.m_id;
  }
}

// Starts the credits at their first line each time the popup opens.
void CreditsPopupContent::onPreShow() { object().findWithin<AutoScroll>()->ResetScroll(); }
}  // namespace PlayerView
