#pragma once
#include <map>

#include "logic/characters/fighter.h"
#include "logic/events/collection_events.h"
#include "logic/events/gameplay_events.h"
#include "view/characters/character_view.h"

namespace PlayerView {
class CharacterReactions;

// Keeps one view for everybody who is in the city.
class CharacterViewManager : public Component {
 public:
  using Character = GameLogic::Fighter;
  using Views = std::map<const GameLogic::CharacterInstance*, Ref<CharacterView>>;

  const Views& all() const { return m_characterToCharacterViewMapping; }
  Ref<CharacterView> getCharacterViewForCharacter(Character) const;
  Ref<CharacterView> getCharacterViewForGameObject(const SceneObject& object) const {
    return object.find<CharacterView>();
  }

  CharacterView& SpawnCharacterView(Character);
  void DespawnCharacterView(Character);
  std::vector<data::CharacterPrefab> prefabsOfRun(const GameLogic::ActiveDungeon&) const;  // in this run
  void WarmUpCharacterView(data::CharacterPrefab);  // the first one of its kind must not hold up the fight
  // As large as its evolution and what runs on it make it.
  void SetCharacterScale(Character, bool instant);

  void SetCharacterVisible(Character, bool);
  // Only who fights of the squad, unless it fights together against a boss.
  void ToggleMonsterVisibility(bool forceOn);

  // Between these two nobody answers what happens to him: a scene moves them.
  void UnbindEvents();
  void BindEvents();

 private:
  void created() override;
  void enabled() override;
  void disabled() override;
  void onSpawned(Character);
  void onPreDestroyed(Character);
  void onEvolved(Ref<GameLogic::MonsterInstanceData>, const std::vector<GameLogic::Reward>&);
  void updatePetScale(Character = {});
  void onCutsceneStarted();
  void onCutsceneEnded();

  Views m_characterToCharacterViewMapping;
  Ref<CharacterReactions> m_reactions;
};
}  // namespace PlayerView
