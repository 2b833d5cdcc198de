#pragma once
#include "data/tables/ids.h"
#include "engine/scene/colour.h"
#include "engine/scene/curve.h"

namespace data {
// The colours and images of each family of monsters. An unknown family has those of the first one.
struct MonsterCategoryResources {
  static constexpr std::string_view resource = "ArtResourceObjects/MonsterCategoryResources";
  struct CategoryResourceData {
    MonsterCategoryId CategoryId;
    FreeText CtxIconKey;  // name of the icon that stands for this family of monsters within a text
    Colour Primary, Secondary;
    ColourGradient DistrictGradientStrip;  // background of the district banner, and also of skill trees
    Sprite CardBackgroundSprite, MainBackgroundSprite, CategoryIconSprite;
    WORDS(CategoryId)
    FIELDS(CategoryId, CtxIconKey, Primary, Secondary, DistrictGradientStrip, CardBackgroundSprite,
           MainBackgroundSprite, CategoryIconSprite)
  };
  std::vector<CategoryResourceData> CardBackgrounds;
  const CategoryResourceData& GetResourceByString(std::string_view category) const;
  LINES(CardBackgrounds)
  FIELDS(CardBackgrounds)
};

struct MonsterPortraitResources {
  static constexpr std::string_view resource = "ArtResourceObjects/MonsterPortraitResources";
  struct MonsterResource {
    data::MonsterId MonsterId;
    Sprite Portrait, FullIcon, Icon;
    Sprite EvoIconSprite;
    Colour NameColour;               // colour of the monster's name on the screen
    std::vector<Sprite> SkillIcons;  // one icon for each skill of the monster
    WORDS(MonsterId)
    FIELDS(MonsterId, Portrait, FullIcon, Icon, EvoIconSprite, NameColour, SkillIcons)
  };
  std::vector<MonsterResource> MonsterPortraits;
  // Returns the images of a monster; null if it has none.
  const MonsterResource* GetResource(std::string_view monsterId) const;
  std::string_view GetSkillIcon(std::string_view monsterId, int index) const;
  LINES(MonsterPortraits)
  FIELDS(MonsterPortraits)
};

// The colours of a monster's model while it is the boss of a city, so that it differs from the player's own
// monsters.
struct MonsterMaterialResources {
  static constexpr std::string_view resource = "ArtResourceObjects/MonsterMaterialResources";
  struct MonsterMaterialResource {
    data::MonsterId MonsterId;
    float Hue = 0, Saturation = 1, Brightness = 1;  // as in Material
    Colour Tint;
    WORDS(MonsterId, Hue, Saturation, Brightness, Tint)
    FIELDS(MonsterId, Hue, Saturation, Brightness, Tint)
  };
  std::vector<MonsterMaterialResource> Resources;
  const MonsterMaterialResource* GetMonsterMaterials(std::string_view monsterId) const;
  LINES(Resources)
  FIELDS(Resources)
};

// The portraits of bosses, found by the beginning of the boss's id.
struct BossPortraitResources {
  static constexpr std::string_view resource = "ArtResourceObjects/BossPortraitResources";
  struct BossPortraitResource {
    FreeText BossId;
    Sprite BossPortrait;
    WORDS(BossId)
    FIELDS(BossId, BossPortrait)
  };
  std::vector<BossPortraitResource> Resources;
  const BossPortraitResource* portraitOf(std::string_view bossId) const;
  LINES(Resources)
  FIELDS(Resources)
};
}  // namespace data
