#include "devtools/support/cs_tool_controller.h"

#include <algorithm>
#include <stdexcept>

#include "data/localisation/big_number_formatter.h"
#include "engine/fields/numbers.h"
#include "engine/formats/dates.h"
#include "engine/formats/json_records.h"
#include "engine/formats/text.h"
#include "engine/system/log.h"
#include "player/profile/online_save_load_helper.h"

namespace DebugView {
DEFINE_COMPONENT(CSToolController)

namespace {
// Kinds of rows in the list `Gift`. Each number is the index of the template that is copied for such a row.
constexpr int groupTitle = 0, field = 1, model = 2;

std::string formatDateOrNever(double seconds) {
  return seconds > 0 ? formatDate(localDate(seconds), "dd-MM-yyyy HH:mm:ss") : "never";
}
std::string amount(double value) { return BigNumberFormatter::NumberToString(value, 2, false, true); }
}  // namespace

std::vector<int64_t> CSToolGeneralPanel::readIds(const std::string& text) {
  std::vector<int64_t> ids;
  for (size_t at = 0; at < text.size();) {
    constexpr auto between = " \t\r\n,.-";
    const size_t begins = text.find_first_not_of(between, at);
    if (begins == text.npos) break;
    at = std::min(text.find_first_of(between, begins), text.size());
    int64_t id = 0;
    const std::string word = text.substr(begins, at - begins);
    if (!parseNumber(word, id) || id <= 0) throw std::runtime_error("'" + word + "' is no player's number");
    ids.push_back(id);
  }
  return ids;
}

std::string CSToolUserPanel::describePlayer(const online::RemotePlayerData& player) {
  std::string text;
  const auto row = [&text](const char* name, const std::string& value) {
    text += StringUtils::Format("{0,-20}{1}\n", name, value);
  };
  const auto& strengths = player.Progress.SquadUpgradeStats;
  const auto strength = [&](size_t i) {
    // Players see levels that count from 1.
    return std::to_string(
        1 + (i < strengths.size() ? GameLogic::OnlineSaveLoadHelper::squadLevelOf(strengths[i]) : 0));
  };
  row("Player", std::to_string(player.User.UserID) + (player.User.IsBanned ? "   BANNED" : ""));
  row("Level", std::to_string(player.Level.Level) + ", experience " + amount(player.Level.XP));
  row("District", std::to_string(player.Progress.CurrentFloor));
  row("Attack skill health", strength(0) + "  " + strength(1) + "  " + strength(2));
  row("Coins", amount(player.Wallet.SoftCurrency));
  row("Gems", amount(player.Wallet.PremiumCurrency));
  row("Tokens", amount(player.Wallet.PrestigeCurrency));
  row("Energy", amount(player.Wallet.PerkCurrency));
  row("Frenzy salts snacks", amount(player.Items.FrenzyPotions) + "  " + amount(player.Items.RevivePotions) +
                                 "  " + amount(player.Items.XPPotions));
  const double free = player.User.NextGachaTimeStamp;
  row("Next free summon", free > 0 ? formatDateOrNever(free) : "now");
  text += StringUtils::Format("\n{0,-12}{1,6}{2,5}{3,7}{4,6}{5,6}{6,7}{7,7}\n", "Monster", "Level", "Step",
                              "Common", "Rare", "Epic", "Legend", "Mythic");
  for (auto& monster : player.Monsters) {
    const auto& parts = monster.Wallet;
    text +=
        StringUtils::Format("{0,-12}{1,6}{2,5}{3,7}{4,6}{5,6}{6,7}{7,7}\n", monster.ID, monster.Level.Level,
                            monster.Level.Enhancements, parts.Material1Upgrades, parts.Material2Upgrades,
                            parts.Material3Upgrades, parts.Material4Upgrades, parts.Material5Upgrades);
  }
  text += "\nMissions until " + formatDateOrNever(player.MissionCollection.RefreshTimeStamp) + "\n";
  for (auto& mission : player.MissionCollection.Missions)
    text += StringUtils::Format("{0,-36}{1,9:N0}  {2}\n", mission.MissionName, mission.MissionProgress,
                                mission.Claimed ? "claimed" : "");
  return text;
}

std::string CSToolUserPanel::describeHunt(const online::RemotePlayerData& hunter) {
  return StringUtils::Format("Plays a boss hunt: district {0}, coins {1}, energy {2}\nHis story:\n\n",
                             hunter.Progress.CurrentFloor, amount(hunter.Wallet.SoftCurrency),
                             amount(hunter.Wallet.PerkCurrency));
}

// ---- Start, updates, choice of the server, and popup of the support tool

void CSToolController::created() {
  Gift->model = [this](int line) {
    return m_lines[size_t(line)].label.empty() ? groupTitle : m_lines[size_t(line)].text ? field : model;
  };
  Gift->fill = [this](SceneObject& cell, int index) {
    const Line& line = m_lines[size_t(index)];
    if (line.label.empty()) {
      cell.findWithin<SmartText>()->text = "Saved gifts";
      return;
    }
    cell.name = "Line" + std::to_string(index);
    cell.findDescendant("Name")->findHere<SmartText>()->text = line.label;
    if (line.text) {
      cell.findDescendant("Written")->findHere<SmartText>()->text = *line.text;
      cell.findHere<Button>()->click = {"editGiftLine", std::to_string(index), &cell};
      return;
    }
    for (const char* deed : {"_OnSelect", "_OnAppend", "_OnDelete"})
      cell.findDescendant(deed)->findHere<Button>()->click = {deed, std::to_string(line.number), &cell};
  };
}

void CSToolController::enabled() {
  on(Server->onChanged, &CSToolController::choose);
  on(Value->onDone, &CSToolController::finishEditing);
  for (auto& hidden : {Shade, Popup, Editor}) hidden->setActive(false);
}

void CSToolController::firstFrame() {
  Subjects->open(0);
  if (requests) requests->onFailed = [this](const std::string& why) { ShowResponseWindow(why); };
  ClearButtonPressed();
}

void CSToolController::choose(int server) {
  // Clear the account numbers in the form: on another server, they belong to other players.
  for (auto& field : {Player, Banned}) field->set("");
  Profile->text = "";
  try {
    if (requests) requests->chooseServer(Server->options[size_t(server)]);
  } catch (const std::exception& slip) {
    ShowResponseWindow(slip.what());
  }
}

// Passes the typed credential to the requests, and shows stars in its place. Darkens the window while a
// request is open.
void CSToolController::update() {
  Dots->text = Credential->text.empty() ? "credential"
                                        : std::string(std::min<size_t>(Credential->text.size(), 24), '*');
  if (!requests) return;
  requests->credential = Credential->text;
  requests->update();
  Shade->setActive(requests->busy.on());
}

void CSToolController::ShowResponseWindow(const std::string& message, std::function<void()> onConfirm) {
  m_onConfirm = std::move(onConfirm);
  Message->text = message;
  Okay->setActive(!m_onConfirm);
  Cancel->setActive(bool(m_onConfirm));
  Confirm->setActive(bool(m_onConfirm));
  Popup->setActive(true);
}
void CSToolController::_ConfirmPressed() {
  Popup->setActive(false);
  if (const auto deed = std::exchange(m_onConfirm, {})) deed();
}

Routine<> CSToolController::runAndShowError(Routine<> task) {
  try {
    co_await std::move(task);
  } catch (const std::exception& why) {
    // An answer is malformed, for example, if the address in support.json belongs to another kind of server.
    ShowResponseWindow(std::string("The answer of the server is malformed:\n") + why.what());
  }
}

// ---- Finding a player

int64_t CSToolController::typedPlayerId() const {
  int64_t id = 0;
  return parseNumber(Player->text, id) ? id : 0;
}

void CSToolController::GetButtonPressed() {
  if (!Player->text.empty()) start(runAndShowError(findPlayer(Player->text)));
}
Routine<> CSToolController::findPlayer(std::string who) {
  const int64_t id = typedPlayerId();
  Profile->text = "";
  const auto answer = co_await requests->post(std::string(online::support::playerPath),
                                              id ? Json::Object{{"d", id}} : Json::Object{{"name", who}});
  if (!answer) co_return;
  const auto packets = online::readPackets(*answer);
  if (packets.empty() || packets.front().header != online::support::Player.header)
    throw std::runtime_error("it does not contain the player's profile");
  const auto profile = fromMessagePack<online::RemotePlayerData>(packets.front().record);
  // Replace the player's name in the field by his number: a gift is sent to a number.
  Player->set(std::to_string(profile.User.UserID));
  Profile->text = CSToolUserPanel::describePlayer(profile);
  if (packets.size() > 1)
    Profile->text =
        CSToolUserPanel::describeHunt(fromMessagePack<online::RemotePlayerData>(packets[1].record)) +
        Profile->text;
}

// ---- Banning players

void CSToolController::ToggleBannedUsersPressed(bool isBanned) {
  try {
    const auto ids = CSToolGeneralPanel::readIds(Banned->text);
    if (ids.empty()) return;
    std::string all, list;
    for (const int64_t id : ids) {
      all += (all.empty() ? "" : " ") + std::to_string(id);
      list += (list.empty() ? "[" : ",") + std::to_string(id);
    }
    const std::string deed = isBanned ? "Ban" : "Unban";
    ShowResponseWindow(
        "Are you sure you want to " + deed + " Users with the following Trivane IDs?: \n" + all,
        [this, list, isBanned] { start(runAndShowError(banPlayers(list + "]", isBanned))); });
  } catch (const std::exception& e) {
    ShowResponseWindow(e.what());
  }
}
Routine<> CSToolController::banPlayers(std::string ids, bool isBanned) {
  const auto answer = co_await requests->post(std::string(online::support::banPath),
                                              Json::Object{{"trivane_ids", ids}, {"is_banned", isBanned}});
  if (!answer) co_return;
  const auto changed = fromJson<online::support::BanResponse>(readJson(*answer)).changed_ids;
  std::string all;
  for (auto& id : changed) all += (all.empty() ? "" : " ") + id;
  ShowResponseWindow(std::string("Trivane ids ") + (isBanned ? "Banned" : "Unbanned") + ": " +
                     std::to_string(changed.size()) + "\n" + all);
}

// ---- Gifts and their templates

void CSToolController::refreshGiftForm() {
  m_lines = {{"Reason", &m_form.reason}};
  for (size_t i = 0; i < m_form.written.size(); ++i)
    m_lines.push_back({CSToolRewardPanel::amounts()[i].label, &m_form.written[i]});
  m_lines.push_back({"Pet", &m_form.pet});
  for (auto& parts : m_form.parts) m_lines.push_back({"Parts", &parts});
  if (!m_templates.empty()) m_lines.push_back({});
  for (int i = 0; i < int(m_templates.size()); ++i)
    m_lines.push_back({m_templates[size_t(i)].TemplateName, nullptr, i});
  Gift->show(int(m_lines.size()));
}

void CSToolController::editGiftLine(int line) {
  m_edited = m_lines[size_t(line)].text;
  Edited->text = m_lines[size_t(line)].label;
  Value->set(*m_edited);
  Value->focus();
  Editor->setActive(true);
}
void CSToolController::finishEditing(const std::string& text) {
  if (m_edited) *m_edited = text;
  m_edited = nullptr;
  Editor->setActive(false);
  refreshGiftForm();
}
void CSToolController::_AddDNA() {
  m_form.parts.insert(m_form.parts.begin(), "dino Common 0");
  refreshGiftForm();
}
void CSToolController::ClearButtonPressed() {
  m_form = {};
  try {
    m_templates = readTemplates();
  } catch (const std::exception& e) {
    ShowResponseWindow(std::string("Could not load Templates. Bad JSON maybe?\n") + e.what());
  }
  refreshGiftForm();
}

void CSToolController::SendButtonPressed() {
  const int64_t player = typedPlayerId();
  if (!player) return ShowResponseWindow("Find the player first.");
  try {
    const std::string packet = toMessagePack(m_form.packetFor(player));
    ShowResponseWindow(
        "Are you sure you want to send this data to user with Trivane ID: \n" + std::to_string(player) + "?",
        [this, packet] { start(runAndShowError(sendGift(packet))); });
  } catch (const std::exception& e) {
    ShowResponseWindow(e.what());
  }
}
// Sends the gift. If the answer is lost, the next try uses the same number, and the gift counts only once.
Routine<> CSToolController::sendGift(std::string giftAsMessagePack) {
  const std::pair gift(Server->value, giftAsMessagePack);
  const std::string number = m_unheard.try_emplace(gift, CSToolRequest::newRequestId()).first->second;
  const auto answer =
      co_await requests->post(std::string(online::support::giftPath), giftAsMessagePack, number);
  if (!answer) co_return;
  if (*answer != "ok")
    throw std::runtime_error("the server has answered the gift with '" + answer->substr(0, 100) +
                             "'. Send it again: it counts only once");
  m_unheard.erase(gift);
  ClearButtonPressed();
  ShowResponseWindow("The gift is in the player's letters.");
}

void CSToolController::_OnSaveTemplatesClicked() {
  if (m_form.reason.empty())
    return ShowResponseWindow("Write a reason first: it becomes the name of the saved gift.");
  try {
    CSToolRewardTemplate kept;
    static_cast<online::RemoteRewardData&>(kept) = m_form.packetFor(0).Rewards.front().Reward;
    kept.TemplateName = m_form.reason;
    kept.Parts.assign(m_form.parts.begin(), m_form.parts.end());
    auto all = m_templates;
    all.push_back(std::move(kept));
    saveTemplates(all);
  } catch (const std::exception& e) {
    ShowResponseWindow(e.what());
  }
}
void CSToolController::_OnDelete(int templateIndex) {
  auto others = m_templates;
  others.erase(others.begin() + templateIndex);
  try {
    saveTemplates(others);
  } catch (const std::exception& e) {
    ShowResponseWindow(e.what());
  }
}
// Writes the file before `m_templates` changes. If writing fails, the list on the screen stays as it was.
void CSToolController::saveTemplates(const std::vector<CSToolRewardTemplate>& all) {
  writeTemplates(all);
  m_templates = readTemplates();
  refreshGiftForm();
}
void CSToolController::_OnSelect(int templateIndex) {
  m_form = formFromTemplate(m_templates[size_t(templateIndex)]);
  refreshGiftForm();
}
void CSToolController::_OnAppend(int templateIndex) {
  addTemplateToForm(m_form, m_templates[size_t(templateIndex)]);
  refreshGiftForm();
}
}  // namespace DebugView
