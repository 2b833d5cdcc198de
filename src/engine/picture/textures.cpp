#include "engine/picture/textures.h"

#include "engine/picture/quality.h"
#include "engine/screens/sprites.h"

Textures::~Textures() {
  for (auto& [id, uploaded] : m_all) m_drawing.engine.destroy(uploaded.texture);
}

filament::Texture* Textures::find(const Sheet& sheet, bool wait) {
  if (const auto known = m_all.find(sheet.id); known != m_all.end()) return known->second.texture;
  if (!sheet.pixels(wait)) return nullptr;
  return (m_all[sheet.id] = {m_drawing.texture(smaller(sheet.takePixels(), quality().pictures), true),
                             sheet.life()})
      .texture;
}

void Textures::dropDead() {
  std::erase_if(m_all, [this](auto& one) {
    if (!one.second.sheet.expired()) return false;
    m_drawing.engine.destroy(one.second.texture);
    return true;
  });
}
