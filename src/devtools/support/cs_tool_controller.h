#pragma once
#include <map>

#include "devtools/support/cs_tool_request.h"
#include "devtools/support/cs_tool_reward_panel.h"
#include "engine/screens/controls.h"
#include "engine/screens/scroll.h"
#include "engine/screens/smart_text.h"
#include "ui/widgets/tabs.h"

namespace DebugView {
// Lets the support staff look at players, send them gifts and ban them. Started with `./play --support`.
class CSToolController : public Component {
 public:
  Ref<Dropdown> Server;
  Ref<TextField> Credential, Player, Banned, Value;
  Ref<SmartText> Dots, Profile, Message, Edited;
  Ref<PlayerView::Tabs> Subjects;
  Ref<ScrollList> Gift;
  Ref<SceneObject> Shade, Popup, Okay, Cancel, Confirm, Editor;
  FIELDS(Server, Credential, Player, Banned, Value, Dots, Profile, Message, Edited, Subjects, Gift, Shade,
         Popup, Okay, Cancel, Confirm, Editor)

  std::unique_ptr<CSToolRequest> requests;

  void GetButtonPressed();
  void ToggleBannedUsersPressed(bool isBanned);
  void SendButtonPressed();

  void editGiftLine(int line);  // called by a tap on this line of the form for gifts
  void _AddDNA();               // adds a line for monster parts to the form for gifts
  void ClearButtonPressed();
  void _OnSaveTemplatesClicked();     // saves the gift as a template, which is named after the gift's reason
  void _OnSelect(int templateIndex);  // replaces the contents of the form with this template
  void _OnAppend(int templateIndex);  // adds the amounts in this template to those in the form for gifts
  void _OnDelete(int templateIndex);  // deletes this template

  void _CancelPressed() { Popup->setActive(false); }
  void _ConfirmPressed();
  CALLS(GetButtonPressed, ToggleBannedUsersPressed, SendButtonPressed, editGiftLine, _AddDNA,
        ClearButtonPressed, _OnSaveTemplatesClicked, _OnSelect, _OnAppend, _OnDelete, _CancelPressed,
        _ConfirmPressed)
  COMPONENT(CSToolController)

 private:
  struct Line {
    std::string label;
    // Points to the text that changes when this line is edited. Null if the line cannot be edited.
    std::string* text = nullptr;
    int number = 0;
  };
  void created() override;
  void firstFrame() override;
  void enabled() override;
  void update() override;
  void choose(int server);
  // Puts the typed text into the form for gifts. Called when the field `Value` loses the focus.
  void finishEditing(const std::string& text);
  void ShowResponseWindow(const std::string& message, std::function<void()> onConfirm = {});
  void refreshGiftForm();
  void saveTemplates(const std::vector<CSToolRewardTemplate>&);
  int64_t typedPlayerId() const;  // returns the number in the field `Player`; 0: there is none
  // Runs a task. If it throws, a popup says that the server's answer is malformed.
  Routine<> runAndShowError(Routine<> task);
  Routine<> findPlayer(std::string who);
  Routine<> banPlayers(std::string ids, bool isBanned);
  Routine<> sendGift(std::string giftAsMessagePack);

  CSToolRewardPanel m_form;
  // Request ids of gifts that the server has not confirmed, by server and gift. If sent again with the same
  // id, a gift counts only once.
  std::map<std::pair<int, std::string>, std::string> m_unheard;
  std::vector<CSToolRewardTemplate> m_templates;
  std::vector<Line> m_lines;
  std::string* m_edited = nullptr;
  std::function<void()> m_onConfirm;
};

namespace CSToolGeneralPanel {
// Returns the player ids in a text. Throws if a word is no id: a typing error could ban the wrong player.
std::vector<int64_t> readIds(const std::string& text);
}  // namespace CSToolGeneralPanel
namespace CSToolUserPanel {
std::string describePlayer(const online::RemotePlayerData&);
// Returns a text about the player's boss hunt, to be shown above the text of describePlayer().
std::string describeHunt(const online::RemotePlayerData&);
}  // namespace CSToolUserPanel
}  // namespace DebugView
