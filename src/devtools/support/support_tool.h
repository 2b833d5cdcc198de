#pragma once
#include <map>

#include "devtools/support/admin_requests.h"
#include "devtools/support/gifts.h"
#include "engine/screens/controls.h"
#include "engine/screens/scroll.h"
#include "engine/screens/text.h"
#include "ui/widgets/tabs.h"

namespace DevTools {
// For those who help players, alone on the screen: ./play --support. Who signs in with the server's
// credential finds a player, sees what he has, sends him a gift, or closes and opens accounts.
class SupportTool : public Component {
 public:
  Ref<Dropdown> Server;
  Ref<TextField> Credential, Player, Banned, Value;
  Ref<Text> Dots, Profile, Message, Edited;
  Ref<PlayerView::Tabs> Subjects;
  Ref<ScrollList> Gift;
  Ref<SceneObject> Shade, Popup, Okay, Cancel, Confirm, Editor;
  FIELDS(Server, Credential, Player, Banned, Value, Dots, Profile, Message, Edited, Subjects, Gift, Shade,
         Popup, Okay, Cancel, Confirm, Editor)

  std::unique_ptr<AdminRequests> requests;

  void find();
  void ban(bool);
  void send();

  // ---- the gift's form. A tap on a line writes it anew
  void edit(int line);
  void addParts();
  void clear();
  void keep();  // as a template, under the name of its reason
  void take(int number);
  void takeMore(int number);
  void forget(int number);

  // ---- the popup
  void cancel() { Popup->setActive(false); }
  void confirm();
  CALLS(find, ban, send, edit, addParts, clear, keep, take, takeMore, forget, cancel, confirm)
  COMPONENT(SupportTool)

 private:
  struct Line {
    std::string label;
    std::string* text = nullptr;  // none: a template, by its number
    int number = 0;
  };
  void created() override;
  void firstFrame() override;
  void enabled() override;
  void update() override;
  void choose(int server);
  void written(const std::string&);  // whatever is tapped next has it already
  void say(const std::string& message, std::function<void()> onConfirm = {});
  void listGift();
  void keepTemplates(const std::vector<GiftTemplate>&);
  int64_t playerId() const;        // 0 without one
  Routine<> tell(Routine<> deed);  // what it throws
  Routine<> findPlayer(std::string who);
  Routine<> banPlayers(std::string ids, bool isBanned);
  Routine<> sendGift(std::string packet);

  GiftForm m_form;
  // The numbers of gifts without an answer yet, by server and packet
  std::map<std::pair<int, std::string>, std::string> m_unheard;
  std::vector<GiftTemplate> m_templates;
  std::vector<Line> m_lines;
  std::string* m_edited = nullptr;
  std::function<void()> m_onConfirm;
};

// The numbers between white space, commas, points and dashes. What is none throws: nobody is banned by a
// slip.
std::vector<int64_t> readIds(const std::string& text);
std::string describePlayer(const online::RemotePlayerData&);
std::string describeHunt(const online::RemotePlayerData&);  // what is his there alone
}  // namespace DevTools
