#pragma once
#include <map>

#include "logic/characters/fighter.h"
#include "logic/events/collection_events.h"
#include "logic/events/gameplay_events.h"
#include "view/characters/character_view.h"

namespace PlayerView {
class CharacterReactions;

// Creates and removes the views of the characters in the fight.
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
  // Returns the kinds of defenders that appear in this run, and the kind of its boss.
  std::vector<data::CharacterPrefab> defenderPrefabsOfRun(const GameLogic::ActiveDungeon&) const;
  // Preloads a view of this kind, so that the fight does not pause for it later.
  void WarmUpCharacterView(data::CharacterPrefab);
  // Scales the view to the size that the character has through its evolution and buffs.
  void SetCharacterScale(Character, bool instant);

  void SetCharacterVisible(Character, bool);
  // Shows only the squad members who fight, or all with `forceOn`. Not used yet.
  void ToggleMonsterVisibility(bool forceOn);

  // Views ignore what happens in the fight until BindEvents(). Not used yet.
  void UnbindEvents();
  void BindEvents();

 private:
  void created() override;
  void enabled() override;
  void disabled() override;
  void onSpawned(Character);
  void onPreDestroyed(Character);
  void onEvolved(Ref<GameLogic::MonsterInstanceData>, const std::vector<GameLogic::Reward>&);
  void updatePetHeight(Character = {});
  void onCutsceneStarted();
  void onCutsceneEnded();

  Views m_characterToCharacterViewMapping;
  Ref<CharacterReactions> m_reactions;
};
}  // namespace PlayerView
