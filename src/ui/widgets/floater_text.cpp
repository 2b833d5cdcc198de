#include "ui/widgets/floater_text.h"

#include <algorithm>

#include "data/config/ui.h"
#include "data/enums/audio_source_type.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "engine/formats/text.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(FloaterText)

using data::L;
using namespace App::ConfigUi;

static void playNotification() {
  if (Binder::AudioSystem)
    Binder::AudioSystem->playSfxIfNotAlreadyPlaying(data::AudioSourceType::SfxUi_NotificationGreat);
}

void FloaterText::showOrRefreshMultikill(int count, double coins) {
  // Each number of defeated defenders from 3 to 10 has its own caption; higher numbers use that for 10.
  constexpr int first = 3, last = 10;
  if (count < m_visibleKillCount) return;
  m_visibleKillCount = count;
  const std::string caption = "MULTIKILL" + std::to_string(std::min(count, last)) + "_ANNOUNCEMENT";
  Caption->text = count < first ? "" : L(caption);
  std::string line = L("MULTIKILL_NUM_ENEMIES_KILLED", count);
  data::replaceAll(line, "$Count$", std::to_string(count));
  Line->text = line;
  ResourceAmount->text = CostLocaliser::GetSoftCurrencyString(coins);
  if (count >= first) playNotification();
  showBanner();
}

void FloaterText::showTournamentBossKill(double pointsGained) {
  m_visibleKillCount = 0;
  Caption->text = L("BH_FLOATER_TITLE");
  Line->text = L("BH_FLOATER_DESCRIPTION");
  ResourceAmount->text =
      IconLocaliser::FormatIcon("bosspoints_icon") + CostLocaliser::FormatCurrency(pointsGained);
  playNotification();
  showBanner();
}

void FloaterText::showBanner() {
  object().rect->alpha = 1;
  object().setLocalScale({0, 0, 1});
  m_life = Sequence()
               .then(scaleTo(object(), 1, FLOATER_ENTRY_DURATION, Easing::Function::OUT_BACK))
               .wait(FLOATER_STAY_DURATION)
               .call([self = Ref(this)] {
                 if (self) self->m_visibleKillCount = 0;
               })
               .then(fadeTo(object(), 0, FLOATER_EXIT_DURATION))
               .start(object(), RunsOn::GameTime);
}
}  // namespace PlayerView
