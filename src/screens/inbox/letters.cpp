#include "screens/inbox/letters.h"

#include <algorithm>

#include "data/enums/audio_group_type.h"
#include "data/enums/feature_type.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "engine/content/call.h"
#include "engine/content/resources.h"
#include "engine/formats/text.h"
#include "fight/commands/gameplay.h"
#include "fight/events/combat_events.h"
#include "online/game/online_service_manager.h"
#include "platform/device/browser.h"
#include "player/binder.h"
#include "player/commands/ask.h"
#include "player/commands/claims.h"
#include "player/commands/execute.h"
#include "player/rewards/remote_reward.h"
#include "player/time/server_time.h"
#include "services/binder.h"
#include "services/inbox/inbox_system.h"
#include "services/task_manager.h"
#include "ui/menus/menu_texts.h"
#include "ui/openings/ceremonies.h"
#include "ui/openings/popups.h"
#include "ui/openings/store.h"
#include "ui/openings/story.h"
#include "ui/openings/summons.h"
#include "ui/widgets/prizes.h"
#include "view/audio/audio_system.h"

namespace PlayerView {
DEFINE_COMPONENT(InboxItemCell)
DEFINE_COMPONENT(Letters)
SPENDING_CALLS(InboxItemCell, _OnDismissButtonClicked, _OnLinkButtonClicked)

using online::UserMessageType, online::UserMessageData;
using enum online::UserMessageType;

namespace {
// Claims the gift of a letter and shows it. A new monster is shown last, in a ceremony of its own.
Routine<> CollectRewardAsync(std::string guid) {
  const Token fightWaits = GameLogic::holdFight();
  const auto collected = co_await GameLogic::execute(GameLogic::CmdClaimLetter(std::move(guid)));
  auto gifts = collected.Data();
  const auto monster = std::ranges::find_if(gifts, &GameLogic::Reward::HasMonsterSummon);
  menus::SummonCeremony arrival;
  if (monster != gifts.end() && ensureMenuExists(arrival)) {
    arrival.rewards.push_back(std::move(*monster));
    gifts.erase(monster);
  }
  co_await showGrantedRewards(gifts);
  if (!arrival.rewards.empty()) co_await showAboveUntilClosed(arrival);
}

// Returns a line for each prize, such as "12,345 Coins".
std::string GetFormattedRewardList(const GameLogic::Reward& reward) {
  std::string lines;
  for (auto& prize : CreateVisualInformationList(reward)) {
    const std::string name = data::L(prize.art->Name);
    if (!lines.empty()) lines += '\n';
    lines += prize.quantity >= 1
                 ? StringUtils::Format(data::localisation().culture(), "{0:#,0} {1}", prize.quantity, name)
                 : name;
  }
  return lines;
}

Routine<> DismissAsync(std::string guid) {
  co_await GameLogic::WaitForRequest(online::requests::MarkMessageRead{std::move(guid)});
}
}  // namespace

bool hasExpired(const UserMessageData& letter) {
  return letter.ExpiryTime > 0 && letter.ExpiryTime <= GameLogic::serverTime();
}

// ---- One letter in the list

void InboxItemCell::enabled() {
  on(GameLogic::combatEvents().PlayerActiveCharacterSwitched, &InboxItemCell::onMonsterSwitched);
}

void InboxItemCell::Refresh(const UserMessageData& model) {
  const auto inbox = Service::Binder::System<Service::InboxSystem>;
  const bool seen = inbox && inbox->IsSeen(model.GUID);
  m_model = model;
  m_title->text = model.Title;
  m_description->text = model.Description;
  const auto look = m_inboxIconSprites.find(model.Icon);
  m_iconToggle->setActive(look != m_inboxIconSprites.end());
  if (look != m_inboxIconSprites.end()) {
    m_icon->sprite = look->second.picture;
    Stamp->colour = look->second.colour;
  }
  refreshGiftAndButtons();
  const bool isGift = model.MessageType == ExternalLinkAndGift || model.MessageType == Gift;
  m_badge->SetBadgeAlignment(BadgeAlignment::TopRight);
  m_badge->SetBadge(isGift ? seen && model.IsRead ? BadgeTypes::None : BadgeTypes::Exclaimation
                    : seen ? BadgeTypes::None
                           : BadgeTypes::New);
  if (inbox) inbox->MarkAsSeen(model.GUID);
  update();
}

void InboxItemCell::refreshGiftAndButtons() {
  const UserMessageType type = m_model.MessageType;
  const bool isGift = type == Gift || type == ExternalLinkAndGift, holds = isGift && m_model.Reward;
  const bool isLink = type == ExternalLinkAndGift || type == ExternalLink || type == SaleLink;
  const bool canCollect = holds && (type == Gift || !m_model.IsRead);
  m_rewardItem->object().setActive(holds);
  if (holds)
    m_rewardItem->text =
        GetFormattedRewardList(GameLogic::OnlineSaveLoadHelper::RemoteRewardToLocalReward(*m_model.Reward));
  m_linkButton->object().setActive(isLink);
  m_collectRewardButton->object().setActive(canCollect);
  m_dismissButton->object().setActive(type == InfoDismissable);
  m_buttonToggle->setActive(isLink || canCollect || type == InfoDismissable);
}

void InboxItemCell::update() {
  if (m_model.GUID.empty()) return;
  if (hasExpired(m_model)) return object().destroy();
  m_expiryTimerText->object().setActive(m_model.ExpiryTime > 0);
  m_expiryTimerText->text = MenuHelpers::clockIconAndTimeUntil(double(m_model.ExpiryTime));
}

void InboxItemCell::_OnLinkButtonClicked() {
  if (m_model.MessageType != ExternalLinkAndGift) m_badge->ClearBadge();
  if (m_model.MessageType == ExternalLink || m_model.MessageType == ExternalLinkAndGift) {
    if (platform::isWebUrl(m_model.Link)) platform::openUrl(m_model.Link);
    return;
  }
  using enum online::MessageDeepLinkLocation;
  using menus::Store;
  switch (m_model.DeepLinkLocation) {
    case Missions: replaceTopMenu(menus::Missions{}); break;
    case StoreSupplies: replaceTopMenu(Store{.tab = Store::CONTENT_TAB_VENDOR_INDEX}); break;
    case StoreGacha: replaceTopMenu(Store{.tab = Store::CONTENT_TAB_GACHA_INDEX}); break;
    case online::MessageDeepLinkLocation::Unknown: break;
  }
}

void InboxItemCell::_OnCollectButtonClicked() { runWithButtonsDisabled(CollectRewardAsync(m_model.GUID)); }
void InboxItemCell::_OnDismissButtonClicked() { runWithButtonsDisabled(DismissAsync(m_model.GUID)); }

void InboxItemCell::runWithButtonsDisabled(Routine<> task) {
  // Use the TaskManager: a routine of this cell would end when the cell disappears.
  const RoutineHandle answered = Service::Binder::TaskManager->StartTask(std::move(task));
  object().findHereOrAbove<Letters>()->answered = answered;
  start(m_asking, disableButtonsDuring(answered));
}
Routine<> InboxItemCell::disableButtonsDuring(RoutineHandle task) {
  m_collectRewardButton->interactable = m_dismissButton->interactable = false;
  if (task.running()) co_await task;
  m_collectRewardButton->interactable = m_dismissButton->interactable = true;
}

// ---- The list of letters

void Letters::created() {
  if (SmartText::showsSamples) setEnabled(false);
}
void Letters::enabled() {
  if (const auto& servers = GameLogic::Binder::OnlineServiceManager)
    on(servers->inbox.OnChanged, &Letters::InitialiseInbox);
  InitialiseInbox();
}
void Letters::disabled() {
  for (auto& letter : object().findAllWithin<InboxItemCell>(true)) letter->object().destroy();
}

// Shows the picture for an empty inbox if no letter is left. Checks this in each frame, because letters can
// expire.
void Letters::update() {
  // Do not show that the inbox is empty while the last letter's gift may still be on the screen.
  const size_t letters = m_inboxContentPane->children().size();
  m_noMessageToggle->setActive(letters == 0 && !answered.running());
  constexpr size_t few = 2;
  Reader->setActive(letters > 0 && letters <= few);
}

void Letters::InitialiseInbox() { start(m_populating, PopulateInbox()); }

Ref<InboxItemCell> Letters::findCell(const std::string& guid) const {
  const auto cells = m_inboxContentPane->findAllWithin<InboxItemCell>();
  const auto found = std::ranges::find(cells, guid, [](auto& cell) { return cell->GUID(); });
  return found == cells.end() ? Ref<InboxItemCell>() : *found;
}

// Updates the list. New letters appear one after the other.
Routine<> Letters::PopulateInbox() {
  std::vector<UserMessageData> letters;
  if (const auto& servers = GameLogic::Binder::OnlineServiceManager) letters = servers->inbox.UserInbox();
  // Keep a read letter that has a gift and a link: the player may need the link again.
  std::erase_if(letters, [](auto& letter) {
    return hasExpired(letter) || (letter.IsRead && letter.MessageType != ExternalLinkAndGift);
  });
  std::ranges::stable_sort(letters, std::greater(), &UserMessageData::TypedMessageID);
  for (auto& cell : m_inboxContentPane->findAllWithin<InboxItemCell>()) {
    if (!std::ranges::count(letters, cell->GUID(), &UserMessageData::GUID)) cell->object().destroyNow();
  }
  for (size_t i = 0; i < letters.size(); ++i) {
    auto cell = findCell(letters[i].GUID);
    const bool isNew = !cell;
    if (isNew)
      cell = resources().instantiate("UI/Letters/Letter", *m_inboxContentPane)->findHere<InboxItemCell>();
    cell->object().setSiblingIndex(i);
    cell->Refresh(letters[i]);
    if (!isNew) continue;
    playSound(data::AudioGroupType::SfxGrpUi_BookTurn);
    co_await unscaledSeconds(0.16);
  }
}
}  // namespace PlayerView
