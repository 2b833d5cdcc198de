#include "devtools/support/cs_tool_reward_panel.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "engine/fields/numbers.h"
#include "engine/formats/json_records.h"
#include "engine/loop/script.h"
#include "engine/system/files.h"

namespace DebugView {
using online::RemoteRewardData;

namespace {
constexpr const char* templatesFile = "templates.txt";

int parseAmount(const std::string& text, const std::string& label) {
  constexpr int most = std::numeric_limits<int>::max();
  int64_t number = 0;
  if (!parseNumber(text, number)) throw std::runtime_error(label + ": '" + text + "' is no whole number");
  if (number < 0) throw std::runtime_error(label + ": the amount cannot be negative, but is " + text);
  if (number > most) throw std::runtime_error(label + ": the amount can be at most " + std::to_string(most));
  return static_cast<int>(number);
}

// Returns the reward for a line such as "dino Rare 20"; none if the line is empty or its amount is 0.
std::optional<RemoteRewardData> parseMonsterParts(const std::string& line) {
  const auto words = wordsOf(line);
  if (words.empty()) return {};
  if (words.size() != 3) throw std::runtime_error("'" + line + "': write a monster, a tier and an amount");
  const auto tier = enumValue(namesOf(data::EvoMaterialType{}), words[1]);
  if (!tier || *tier < 1 || *tier > 5)
    throw std::runtime_error("there is no tier '" + words[1] +
                             "': write Common, Rare, Epic, Legendary or Mythic");
  const int amount = parseAmount(words[2], "parts");
  if (amount < 1) return {};
  RemoteRewardData reward;
  reward.MonsterID = words[0];
  reward.MonsterEvoMaterialID = data::EvoMaterialType(*tier);
  reward.MonsterEvoMaterialCount = amount;
  return reward;
}
}  // namespace

const std::vector<CSToolRewardPanel::AmountKind>& CSToolRewardPanel::amounts() {
  static const std::vector<AmountKind> all{{"Coins", &RemoteRewardData::CurrencySquadStats},
                                           {"Gems", &RemoteRewardData::CurrencyPremium},
                                           {"Energy", &RemoteRewardData::CurrencySquadPerks},
                                           {"Tokens", &RemoteRewardData::CurrencyPrestige},
                                           {"Experience", &RemoteRewardData::PlayerXP},
                                           {"Frenzy potions", &RemoteRewardData::PotionFrenzy},
                                           {"Smelling salts", &RemoteRewardData::PotionRevive},
                                           {"Snacks", &RemoteRewardData::PotionXP}};
  return all;
}

CSToolRewardPanel::CSToolRewardPanel() : written(amounts().size(), "0") {}

online::CSToolSendRewardPacket CSToolRewardPanel::packetFor(int64_t player) const {
  RemoteRewardData first;
  first.RewardID = reason;
  first.PetID = pet;
  for (size_t i = 0; i < written.size(); ++i)
    first.*amounts()[i].part = parseAmount(written[i], amounts()[i].label);
  online::CSToolSendRewardPacket packet;
  const auto add = [&](const RemoteRewardData& reward) {
    packet.Rewards.push_back({reward, "9.0.0", player, 0});
  };
  add(first);
  for (auto& line : parts) {
    if (const auto reward = parseMonsterParts(line)) add(*reward);
  }
  return packet;
}

namespace {
std::vector<CSToolRewardTemplate> templatesIn(const std::string& text) {
  const Json file = readJson(text, templatesFile);
  const Json* list = file.find("templates");
  if (!list || !list->as<Json::List>()) throw std::runtime_error("the file has no list 'templates'");
  std::vector<CSToolRewardTemplate> all;
  for (const Json& one : *list->as<Json::List>())
    all.push_back(fromJson<CSToolRewardTemplate>(one, templatesFile));
  return all;
}
}  // namespace

std::vector<CSToolRewardTemplate> readTemplates() {
  const auto file = homeFolder() / templatesFile;
  const auto text = readFileIfAny(file);
  if (!text) return {};
  try {
    return templatesIn(*text);
  } catch (const std::exception& slip) {
    // Rename the damaged file before the error is thrown: writeTemplates() would overwrite the file.
    throw std::runtime_error(std::string(slip.what()) +
                             "\nCorrect the file and give it its old name again. It is now " +
                             renameDamaged(file).string());
  }
}

void writeTemplates(std::vector<CSToolRewardTemplate> all) {
  std::ranges::stable_sort(all, {}, [](auto& one) { return std::string(one.TemplateName); });
  Json list = Json::List();
  for (auto& one : all) list.add(toJson(one));
  writeFile(homeFolder() / templatesFile,
            Json(Json::Object{{"templates", std::move(list)}}).text({.indented = true}) + "\n");
}

CSToolRewardPanel formFromTemplate(const CSToolRewardTemplate& from) {
  CSToolRewardPanel form;
  form.reason = from.RewardID;
  form.pet = from.PetID;
  form.parts.assign(from.Parts.begin(), from.Parts.end());
  for (size_t i = 0; i < form.written.size(); ++i)
    form.written[i] = std::to_string(from.*CSToolRewardPanel::amounts()[i].part);
  return form;
}

void addTemplateToForm(CSToolRewardPanel& form, const CSToolRewardTemplate& more) {
  if (form.reason.empty()) form.reason = more.RewardID;
  for (size_t i = 0; i < form.written.size(); ++i) {
    int64_t before = 0;
    parseNumber(form.written[i], before);
    form.written[i] = std::to_string(before + more.*CSToolRewardPanel::amounts()[i].part);
  }
  if (!more.PetID.empty()) form.pet = more.PetID;
  form.parts.insert(form.parts.end(), more.Parts.begin(), more.Parts.end());
}
}  // namespace DebugView
