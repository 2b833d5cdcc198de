#include "devtools/cheats.h"

#include <algorithm>

#include "engine/formats/utf8.h"
#include "engine/loop/script.h"

namespace DebugView {
namespace {
using enum CheatTab;
constexpr bool closes = true;

// clang-format off
constexpr Cheat cheats[] = {
    {CURRENCIES, "", "Gifts"},
    {CURRENCIES, "onCoinsButtonClicked", "Plenty of coins", "plenty Coin"},
    {CURRENCIES, "onGemsButtonClicked", "Plenty of gems", "plenty Diamond"},
    {CURRENCIES, "onTokensButtonClicked", "Plenty of tokens", "plenty PrestigeCurrency"},
    {CURRENCIES, "ZQTGetCoins", "Ten billion coins", "gain Coin 10000000000"},
    {CURRENCIES, "ZQTLoseCoins", "Take 10,000 coins", "gain Coin -10000"},
    {CURRENCIES, "ZQTGetGems", "10,000 gems", "gain Diamond 10000"},
    {CURRENCIES, "ZQTLoseGems", "Take 10,000 gems", "gain Diamond -10000"},
    {CURRENCIES, "ZQTGetPrestigeCurrency", "10,000 tokens", "gain PrestigeCurrency 10000"},
    {CURRENCIES, "ZQTLosePrestigeCurrency", "Take 10,000 tokens", "gain PrestigeCurrency -10000"},
    {CURRENCIES, "ZQTAddPerkCurrency", "Energy for perks", "gain Perk 10000"},
    {CURRENCIES, "ZQTGetXP", "Experience", "gain Xp 50"},
    {CURRENCIES, "onFrenzyPotionButtonClicked", "Frenzy potion from the shop", "present FrenzyBundleSmall", closes},
    {CURRENCIES, "onRevivePotionButtonClicked", "Revival from the shop", "present ReviveBundleSmall", closes},
    {CURRENCIES, "onXpPotionButtonClicked", "Experience from the shop", "present XpBundleSmall", closes},
    {CURRENCIES, "onBossPotionButtonClicked", "Boss tickets from the shop", "present BossBundleSmall", closes},
    {CURRENCIES, "onCoinAdChestButtonClicked", "Coins from the shop", "present CoinBundleSmall", closes},
    {CURRENCIES, "onPetBoxButtonClicked", "Pets from the shop", "present PetBundleSmall", closes},
    {CURRENCIES, "Add10BossRewards", "Ten boss chests", "bosschests 10", closes},
    {CURRENCIES, "ZQTGacha", "Summon once", "draw one", closes},
    {CURRENCIES, "ZQTMultiGacha", "Summon ten times", "draw many", closes},

    {PROGRESS, "", "The run"},
    {PROGRESS, "onNextFloorButtonClicked", "Next district", "nextfloor", closes},
    {PROGRESS, "ZQTSpawnBossBattle", "Call the boss", "callboss", closes},
    {PROGRESS, "", "Start a frenzy", "rage", closes},
    {PROGRESS, "ZQTPrestigeUp", "Prestige", "prestige", closes},
    {PROGRESS, "ZQTPlayPrestigeCutscene", "The scene of a prestige", "prestigescene", closes},
    {PROGRESS, "", "Prestige chest", "box"},
    {PROGRESS, "", "District 10", "arrive 10 5 1", closes},
    {PROGRESS, "", "District 100", "arrive 100 100 4", closes},
    {PROGRESS, "", "Rank"},
    {PROGRESS, "onNextXpLevelButtonClicked", "Next rank", "rankup"},
    {PROGRESS, "onMaxXpLevelButtonClicked", "Last rank", "toprank"},
    {PROGRESS, "ZQTIncreasePlayerRank", "One rank more, without its rewards", "set Rank +1"},
    {PROGRESS, "ZQTDecreasePlayerRank", "One rank less", "set Rank -1"},
    {PROGRESS, "", "Lessons"},
    {PROGRESS, "ZQTSkipNUF", "Skip all lessons", "skiplessons", closes},
    {PROGRESS, "onSkipTutorialsButtonClicked", "Skip the old lessons", "skiptutorials", closes},
    {PROGRESS, "", "Missions"},
    {PROGRESS, "ZQTCompleteRandomMission", "Finish a mission", "completemission"},
    {PROGRESS, "onCompleteMissionsClicked", "Finish all but the main mission", "completemission all"},
    {PROGRESS, "ZQTClaimMissionReward", "Claim the first mission", "endmission 0", closes},
    {PROGRESS, "ZQTExpireMissionSet", "New missions", "newmissions"},
    {PROGRESS, "", "Hunts"},
    {PROGRESS, "SwitchToBossHunt", "Go to the current hunt", "switch hunt", closes},
    {PROGRESS, "SwitchToStoryMode", "Back to the city", "switch city", closes},

    {MONSTER, "", "The monster that fights"},
    {MONSTER, "_Max_Max", "Highest level, tier and skills", "finish"},
    {MONSTER, "_Max_Reset", "Reset to level 1", "newborn"},
    {MONSTER, "_SkillTree_RespecAll", "Reset its skills", "forget"},
    {MONSTER, "ZQTMaxActiveMonsterLevel", "Highest level", "set Level max"},
    {MONSTER, "ZQTDecreaseActiveMonsterLevel", "One level less", "set Level -1"},
    {MONSTER, "ZQTMaxActiveMonsterEvoEnhancements", "Highest tier", "set Step max"},
    {MONSTER, "ZQTIncreaseActiveMonsterEvoEnhancements", "One step of evolution more", "set Step +1"},
    {MONSTER, "ZQTDecreaseActiveMonsterEvoEnhancements", "One step of evolution less", "set Step -1"},
    {MONSTER, "ZQTEnoughXPToLevelUp", "Potions for its next level", "nextlevel"},
    {MONSTER, "ZQTEnoughXPToLevelUpMinusOne", "One potion too few", "nextlevel 1"},
    {MONSTER, "_Misc_KillCurrent", "Kill it", "kill", closes},
    {MONSTER, "", "All monsters"},
    {MONSTER, "_Max_MaxAll", "Highest level, tier and skills for all", "finish all"},
    {MONSTER, "_Max_ResetAll", "Reset all to level 1", "newborn all"},
    {MONSTER, "_SkillTree_RespecAllMonsters", "Reset all skills", "forget all"},
    {MONSTER, "_Misc_KillAll", "Kill all", "kill all", closes},
    {MONSTER, "", "Own the chosen monster", "adopt"},
    {MONSTER, "", "Fight with the chosen monster", "enlist", closes},
    {MONSTER, "_Monsters_UnlockAllMonsters", "Own every monster", "everymonster"},
    {MONSTER, "", "The squad"},
    {MONSTER, "ZQTBuyFirstAttackPerk", "Buy a perk", "perk perk_atk_increase_attack_damage_1"},
    {MONSTER, "_SquadPerks_RespecAttack", "Weaken attacks", "weaken AttackDamage"},
    {MONSTER, "_SquadPerks_RespecSkill", "Weaken skills", "weaken SkillDamage"},
    {MONSTER, "_SquadPerks_RespecHealth", "Weaken health", "weaken MaxHealth"},
    {MONSTER, "_SquadPerks_RespecAll", "Weaken all three", "weaken"},
    {MONSTER, "", "The fight"},
    {MONSTER, "_ZQTToggleInvincibility", "The squad takes no damage", "without wounds", closes},
    {MONSTER, "_ZQTToggleAllDamageIgnore", "Nobody takes damage", "without damage", closes},
    {MONSTER, "_ZQTToggleHealRegen", "Nobody heals", "without recovery", closes},
    {MONSTER, "", "Skills are always ready", "without cooldowns", closes},
    {MONSTER, "_Misc_ResetCooldowns", "Skills are ready now", "ready"},
    {MONSTER, "", "No defenders before bosses", "without defenders", closes},
    {MONSTER, "", "Pets and items"},
    {MONSTER, "onUnlockPetsButtonClicked", "Every pet", "everypet"},
    {MONSTER, "onMaxLvlPetsAndSkinsButtonClicked", "Every pet at the highest level", "everypet 5"},
    {MONSTER, "onSelectFTOPetButtonClicked", "Let the comet accompany the monsters", "petselect comet"},
    {MONSTER, "onSummonPetClicked", "A second pet", "companion comet", closes},
    {MONSTER, "onAllItemsButtonClicked", "Every item", "everyitem"},
    {MONSTER, "onAllLegendaryItemsButtonClicked", "Every legendary item", "everyitem legendary"},
    {MONSTER, "onAllSkillsButtonClicked", "Old skills and runestones", "everyskill"},

    {MISC, "", "Sheets over the fight"},
    {MISC, "", "Frames per second", "sheet frames", closes},
    {MISC, "", "The monster's values", "sheet monster", closes},
    {MISC, "ZQTShowPlayerStats", "The player's values", "sheet player", closes},
    {MISC, "", "Missions", "sheet missions", closes},
    {MISC, "ZQTToggleDisplayStatusEffects", "Effects on characters", "effects", closes},
    {MISC, "", "Adverts and accounts", "sheet services", closes},
    {MISC, "", "Warnings and errors", "sheet trouble", closes},
    {MISC, "", "The log", "sheet log", closes},
    {MISC, "", "Versions", "sheet build", closes},
    {MISC, "", "Areas that skills search", "areas", closes},
    {MISC, "", "Offers and videos"},
    {MISC, "", "A gift of coins", "gamebonus CoinBonus", closes},
    {MISC, "ZQTForceGameBonus", "A reward for a video", "gamebonus SingleRewardBonus", closes},
    {MISC, "", "A bundle for a video", "gamebonus BundleRewardBonus", closes},
    {MISC, "ZQTForceOffer", "First-time offer", "offer", closes},
    {MISC, "ZQTStartFTOIn1Minute", "It opens in a minute", "firstoffer comes 60"},
    {MISC, "ZQTEndFTOIn1Minute", "It ends in a minute", "firstoffer ends 60"},
    {MISC, "onRefreshVendorInventoryButtonClicked", "Restock the store (no effect yet)", "vendor"},
    {MISC, "", "Make the store's goods an hour older", "afk 60"},
    {MISC, "", "Questions to the player"},
    {MISC, "ZQTForceRateGame", "Ask for a rating", "rate", closes},
    {MISC, "ZQTForceCloudPopup", "Ask which account to keep", "conflict", closes},
    {MISC, "", "Screenshots"},
    // Limit the time: while the HUD is hidden, no button could show it again.
    {MISC, "", "Hide the HUD for 20 seconds", "bare 20", closes},
    {MISC, "", "Save a screenshot", "shot", closes},
    {MISC, "", "Save a screenshot without the HUD", "shot bare", closes},
    {MISC, "", "Set the size for the store", "size 1242 2208", closes},
    {MISC, "cycleCheatTimescale", "Half the speed", "slower", closes},
    {MISC, "", "The program"},
    {MISC, "ToggleLocalisationDebug", "Next language", "nextlanguage"},
    {MISC, "_SaveProfile", "Save the profile", "save"},
    {MISC, "MenuHardReset", "Restart the game", "reset", closes},
    {MISC, "", "An hour away from the game", "away 3600", closes}};
// clang-format on

// Runs the cheat with the name that the line begins with.
Routine<> runCheat(Ref<Script> script, ScriptLine line) {
  const auto cheat = std::ranges::find_if(
      cheats, [&](const Cheat& one) { return equalIgnoringCase(one.name, line.words[0]); });
  return playCommand(script, {line.number, wordsOf(cheat->line)});
}
bool addCommandForEachName() {
  for (const Cheat& cheat : cheats) {
    if (*cheat.name) addCommands({{cheat.name, "", cheat.label, runCheat}});
  }
  return true;
}
[[maybe_unused]] const bool registeredAtStart = addCommandForEachName();
}  // namespace

std::span<const Cheat> allCheats() { return cheats; }
}  // namespace DebugView
