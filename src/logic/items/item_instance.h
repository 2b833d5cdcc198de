#pragma once
#include "engine/scene/ref.h"
#include "logic/items/items.h"

namespace data {
enum class ItemType : int;
}

namespace GameLogic {
class Player;

// A weapon, armour or cloak that the player owns.
class ItemInstance : public Referable {
 public:
  GameLogic::Item Item;
  int Level = 1, Rank = 0;  // their sum tells how good the item is
  int EvolveRank = 0;
  int RerollCount = 0;  // how often its perks were drawn again; each time costs more
  bool Unlocked = false;
  bool InspectedByPlayer = false;
  PerkContainer Perks;       // drawn at random for this item
  PerkContainer FixedPerks;  // the same for all items of this kind
  std::string DropVersion;   // the version of the game that created the item

  ItemInstance() = default;
  explicit ItemInstance(const GameLogic::Item&);  // without random perks

  int LevelPlusRank() const { return Level + Rank; }
  // Progress to the next evolution, in ranks.
  int getRequiredRankUpsForNextEvolve() const;
  int getCompletedRankUpsForNextEvolve() const;
  float getNormalizedProgressToNextEvolve() const;
};

// Creates an item with as many random perks as its rarity allows. Without `startRank` it is about as good as
// the player's best item of this type.
ItemInstance createItem(const Player&, const Item&, int startRank = -1);

// Returns a random perk that the item can have and does not have yet.
PerkInstance rollPerk(const Player&, const ItemInstance&);
// Makes sure that the item has as many perks as its rarity allows, and only perks that it can have.
void enforcePerkLegality(const Player&, ItemInstance&);

// Returns the player's best item of this type, and of several equal ones the first. Null if he has none.
const ItemInstance* getHighestLevelItemOwned(const Player&, data::ItemType = {});
// Returns the level to show for an item. Until the first prestige, armour and cloaks show fixed levels in the
// first districts, which the tutorials there rely on.
int getRiggedItemLevel(const Player&, const ItemInstance&);

// ---- Prices of ranks, in coins
double getAdjustedItemUpgradeCost(int rank);
// Returns the price of the next ranks. The last one can be a part of a rank.
double itemCumulativeUpgradeCost(int rank, double numRankUps);
int getPossibleUpgradeAmountForCost(int startingRank, double availableCash);
// Returns how many coins a bundle contains that is worth so many ranks of an item. It grows with the player:
// the ranks are counted after those that his coins can pay already. The item is the best one that he had when
// the district began.
double coinsForUpgrades(const Player&, double upgrades, double coinsToCome);
}  // namespace GameLogic
