#include "ui/widgets/floater_text.h"

#include <algorithm>

#include "data/config/ui.h"
#include "data/enums/audio_source_type.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "engine/formats/text.h"
#include "engine/screens/rect.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(FloaterText)

using data::L;
using namespace App::ConfigUi;

// Scale of the banner's words for three defenders defeated at once.
static constexpr float smallestBanner = 0.7f;

// Returns how large the banner's words are when this many defenders were defeated at once.
static float bannerScale(int defeated) {
  constexpr int few = 3, many = 10, crowd = 25;
  constexpr float large = 1, huge = 1.08f;
  if (defeated <= many)
    return lerp(smallestBanner, large, float(std::max(defeated, few) - few) / (many - few));
  return lerp(large, huge, float(std::min(defeated, crowd) - many) / (crowd - many));
}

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
  showBanner(bannerScale(count));
}

void FloaterText::showTournamentBossKill(double pointsGained) {
  m_visibleKillCount = 0;
  Caption->text = L("BH_FLOATER_TITLE");
  Line->text = L("BH_FLOATER_DESCRIPTION");
  ResourceAmount->text =
      IconLocaliser::FormatIcon("bosspoints_icon") + CostLocaliser::FormatCurrency(pointsGained);
  playNotification();
  showBanner(1);
}

void FloaterText::endEarly() {
  m_life.kill();
  m_visibleKillCount = 0;
  object().rect->alpha = 0;
}

// Scales the words of the banner, but never beyond the icons of buffs on their left and the switch for bosses
// on their right.
void FloaterText::scaleWords(float size) {
  // In design pixels (a phone is 1242 wide): the space for the icons or the switch at each side, and
  // between the text and the coins.
  constexpr float beside = 280, gap = 26;
  const float room = ::sizeOf(*object().parent()).x - 2 * beside;
  const auto largest = [&](float width) { return room / std::max(width, 1.f); };
  size = std::min(size, largest(Caption->sizeWithoutWrapping().x));
  Words->setLocalScale({size, size, 1});
  // Keep the upper edge of the words in place, because the row of districts is above it.
  Words->rect->aside = {0, (1 - size) * sizeOf(*Words).y / 2};
  // The text below the caption has its own scale: it is often longer, and must be readable on small phones.
  const float longest =
      largest(Line->sizeWithoutWrapping().x + gap + ResourceAmount->sizeWithoutWrapping().x);
  const float line = std::min(std::max(size, 1.f), longest) / size;
  Line->object().parent()->setLocalScale({line, line, 1});
}

// Shows the banner with words of this size. Large words soon shrink: they cover the head of a large monster.
void FloaterText::showBanner(float size) {
  constexpr double staysLarge = 0.4, shrinks = 0.25;  // seconds that the words stay large, and then shrink
  const auto shrink = [self = Ref(this), size](float share) {
    if (self) self->scaleWords(lerp(size, std::min(size, smallestBanner), share));
  };
  scaleWords(size);
  object().rect->alpha = 1;
  object().setLocalScale({0, 0, 1});
  m_life = Sequence()
               .then(scaleTo(object(), 1, FLOATER_ENTRY_DURATION, Easing::Function::OUT_BACK))
               .wait(staysLarge)
               .then(progress(shrinks, shrink, Easing::Function::SMOOTHSTEP))
               .wait(FLOATER_STAY_DURATION - staysLarge - shrinks)
               .call([self = Ref(this)] {
                 if (self) self->m_visibleKillCount = 0;
               })
               .then(fadeTo(object(), 0, FLOATER_EXIT_DURATION))
               .start(object(), RunsOn::GameTime);
}
}  // namespace PlayerView
