#include "screens/summons/summon_popups.h"

#include <algorithm>
#include <functional>

#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "engine/formats/utf8.h"
#include "engine/scene/scene_object.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "ui/menus/menu_texts.h"
#include "ui/widgets/prizes.h"
#include "ui/widgets/words.h"

namespace PlayerView {
DEFINE_COMPONENT(GachaConfirmationPopupContent)
DEFINE_COMPONENT(GachaInfoPopupContent)
DEFINE_COMPONENT(GachaPopupContent)
SPENDING_CALLS(GachaConfirmationPopupContent, ExecuteCTA)

using data::L;

namespace {
Ref<SmartText> textOf(const SceneObject& cell, std::string_view name) {
  return cell.child(name)->findHere<SmartText>();
}
}  // namespace

// ---- Confirming a summon

std::string GachaConfirmationPopupContent::title() const { return L("STORE_GACHA_TITLE"); }

void GachaConfirmationPopupContent::onPreShow() {
  m_button->SetCost(m_shown.Cost);
  say(*m_button, "UI_PROMPT_SUMMON", m_shown.SummonMultiplier);
  say(*m_titleText, "STORE_MONSTER_CONFIRM_TITLE", m_shown.SummonMultiplier);
  m_gachaImage->sprite = m_shown.SummonMultiplier > 1 ? m_multiGachaSprite : m_singleGachaSprite;
}

void GachaConfirmationPopupContent::ExecuteCTA() {
  if (m_shown.Callback) m_shown.Callback();
  _Close();
}

// ---- Table of possible prizes and their chances

std::string GachaInfoPopupContent::title() const { return upperCase(L("GACHA_INFO_POPUP_TITLE")); }

void GachaInfoPopupContent::onPreShow() {
  m_lines.clear();
  for (auto& section : m_shown.sections) {
    std::ranges::stable_sort(section.rows, std::greater(), &menus::DropTable::GachaDropVisualInfoRow::chance);
    m_lines.push_back({&section, nullptr, 0});
    for (auto& row : section.rows) m_lines.push_back({&section, &row, int(&row - section.rows.data())});
  }
  ContentsScrollRect->model = [this](int line) { return m_lines[size_t(line)].row ? 1 : 0; };
  ContentsScrollRect->fill = [this](SceneObject& cell, int line) { fillCell(cell, m_lines[size_t(line)]); };
  ContentsScrollRect->show(int(m_lines.size()));

  // Reduce the height of the window if the table is short.
  SceneObject& window = ContentsScrollRect->object();
  layOutCanvasNow(window);
  window.rect->offsetMin.y =
      window.rect->offsetMax.y - std::min(sizeOf(*window.children().front()).y, m_contentsVisibleHeightMax);
}

void GachaInfoPopupContent::fillCell(SceneObject& cell, const Line& line) {
  if (!line.row) {
    textOf(cell, "Text")->text = upperCase(line.section->name);
    textOf(cell, "Chance")->text = upperCase(line.section->chances);
    return;
  }
  cell.child("Bg")->setActive(line.index % 2 == 0);
  cell.child("GoldenBorders")->setActive(line.row->isGolden);
  cell.child("Icon")->findHere<Image>()->sprite = line.row->picture;
  textOf(cell, "Name")->text = upperCase(line.row->name);
  textOf(cell, "DropChance")->text =
      BigNumberFormatter::withPercentSign(BigNumberFormatter::NumberToString(line.row->chance * 100));
  MenuHelpers::RefreshStarContainer(cell.child("IconStars")->findAllWithin<Image>(true), line.row->stars);
}

// ---- The popup of the golden chest

std::string GachaPopupContent::title() const { return upperCase(L("CEREMONY_TITLE_GOLDEN_CHEST")); }

void GachaPopupContent::onPreShow() {
  CostText->text = amountsAsText(m_shown.price);
  ChestEffect->setActive(true);
}
}  // namespace PlayerView
