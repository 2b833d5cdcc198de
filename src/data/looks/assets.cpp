#include "data/looks/assets.h"

#include <algorithm>
#include <map>
#include <optional>

#include "data/characters/prefabs.h"
#include "data/enums/growing.h"
#include "engine/content/check.h"
#include "engine/content/notation.h"
#include "engine/content/pattern.h"
#include "engine/content/resources.h"
#include "engine/motion/model.h"

namespace data {
namespace {
constexpr std::string_view effectNames = "Effects/names";

const bool registeredAtStart = registerTableToCheck<EffectLook>(effectNames);

}  // namespace

const EffectLook& lookOf(EffectType type) {
  static const auto lines = resources().table<EffectLook>(effectNames);
  static const auto looks = [] {
    const EnumNames& members = namesOf(EffectType{});
    std::vector<EffectLook> all(members.back().second + 1);
    for (auto& [name, number] : members) {
      const auto line =
          std::ranges::find_if(lines, [&](const EffectLook& l) { return bool(matchPattern(name, l.types)); });
      if (line != lines.end()) all[number] = *line;
    }
    return all;
  }();
  return looks.at(size_t(type));
}

std::string templateOf(CharacterPrefab character) {
  const auto folder = [&] {
    switch (kindOf(character)) {
      case CharacterKind::Monster: return "Prefabs/Monsters/";
      case CharacterKind::Defender: return "Prefabs/Enemies/";
      case CharacterKind::Boss: return "Prefabs/Bosses/";
      case CharacterKind::Pet: return "Prefabs/Pets/";
      case CharacterKind::Other: return "JDW/Prefabs/Characters/";
    }
    return "";
  }();
  return folder + std::string(nameOf(character));
}

const CharacterLook* lookOf(CharacterPrefab character) {
  static std::map<CharacterPrefab, std::optional<CharacterLook>> looks;
  const auto [look, isNew] = looks.try_emplace(character);
  // Read the size from the template with which the game draws the character: fights need the visible size.
  const Node* lines = isNew ? resources().lines(templateOf(character)) : nullptr;
  // The template has a line such as: HeroRoot scale=1.1 :Model Models/Defenders/general
  const Node* body = lines ? lines->find(Node::Line, "HeroRoot") : nullptr;
  const Node* model = body ? body->find(Node::Part, "Model") : nullptr;
  if (model && !model->words().empty()) {
    const Node* scale = body->find(Node::Pair, "scale");
    look->second = {removeQuotesAndEscapes(model->words()[0].value),
                    scale ? std::stof(removeQuotesAndEscapes(scale->value)) : 1};
  }
  return look->second ? &*look->second : nullptr;
}

void preloadBody(CharacterPrefab character) {
  if (const auto* look = lookOf(character)) preloadModel(look->model);
}
}  // namespace data
