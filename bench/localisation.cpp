#include "data/localisation/localisation.h"

#include "bench.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"

BENCH(Localisation) {
  measure("read the lines of all English and German texts", 8ms, [] {
    const Resources content({"content"});
    content.lines("Localisation/strings_English");
    content.lines("Localisation/strings_German");
  });
  measure("change to German", 30ms, [] { data::localisation().Initialise("German"); });
  measure("find and fill a text", 400ns, [] { data::L("HUD_UI_ENEMY_COUNTER", 14); });
  measure("write a price", 2us, [] { CostLocaliser::GetSoftCurrencyString(2500000); });
}
