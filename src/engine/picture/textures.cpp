#include "engine/picture/textures.h"

#include <utility>

#include "engine/picture/quality.h"
#include "engine/screens/sprite_resources.h"

TextureCache::~TextureCache() {
  for (auto& [id, uploaded] : m_all) m_drawing.engine.destroy(uploaded.texture);
  for (auto* texture : m_replaced) m_drawing.engine.destroy(texture);
}

bool TextureCache::Uploaded::hasCurrentQuality() const { return share == 0 || share == quality().pictures; }

bool TextureCache::markUsedIfLoaded(const Sheet& sheet) {
  const auto known = m_all.find(sheet.id);
  if (known == m_all.end()) return false;
  known->second.isAsked = true;
  return true;
}

bool TextureCache::hasCurrentQuality(const Sheet& sheet) const {
  const auto known = m_all.find(sheet.id);
  return known != m_all.end() && known->second.hasCurrentQuality();
}

filament::Texture* TextureCache::find(const Sheet& sheet, bool wait) {
  const bool isKnown = markUsedIfLoaded(sheet);
  const auto known = m_all.find(sheet.id);
  if (isKnown && known->second.hasCurrentQuality()) return known->second.texture;
  if (!sheet.pixels(wait && !isKnown)) return isKnown ? known->second.texture : nullptr;
  if (isKnown) m_replaced.push_back(known->second.texture);
  const float share = quality().pictures;
  auto* made = m_drawing.makeTexture(scaledDown(sheet.takePixels(), share), true);
  return (m_all[sheet.id] = {made, sheet.weak_from_this(), share}).texture;
}

void TextureCache::add(const Sheet& sheet, filament::Texture* texture) {
  m_all[sheet.id] = {texture, sheet.weak_from_this(), 0};
}

void TextureCache::freeUnused(double now, double since) {
  for (auto* texture : std::exchange(m_replaced, {})) m_drawing.engine.destroy(texture);
  for (auto next = m_all.begin(); next != m_all.end();) {
    const auto at = next++;
    Uploaded& one = at->second;
    if (std::exchange(one.isAsked, false)) one.seen = now;
    const auto sheet = one.sheet.lock();
    const bool canComeAgain = sheet && sheet->hasFile() && sheet != SpriteResources::iconSheet();
    if (sheet && !(canComeAgain && one.seen < since)) continue;
    if (sheet) sheet->markUnloaded();
    m_drawing.engine.destroy(one.texture);
    m_all.erase(at);
  }
}
