#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "online/transport.h"
#include "platform/device/web_view.h"

namespace Service {
// Shows adverts for the publisher's other games when the player starts the game or comes back to it.
class CrossPromo : public Component {
 public:
  // If `site` is empty, no adverts are shown.
  CrossPromo(online::Transport& transport, std::string site)
      : m_transport(transport), m_site(std::move(site)) {}
  int PreviousPromo = 0;  // id of the last promotion that the player closed; 0: none
  // Seconds since the player last closed a promotion; if he never has, since 1970. Restart() updates this.
  int64_t DiffTime = 0;

  // Whether a promotion is shown, or waits to be shown.
  bool Ready() const { return m_webView != nullptr; }
  void Pause() { m_paused = true; }
  void Resume() { m_paused = false; }
  void Stop();
  void Restart();

 private:
  void enabled() override;
  void firstFrame() override { Restart(); }
  void onPaused(bool paused);
  void onBootFlowComplete();
  std::string GetUrl() const;
  // Requests a promotion from this URL, and loads its page if there is one.
  Routine<> OpenWebLink(std::string requestUrl);
  void OnWebViewLoaded(bool successful);
  void OnWebViewClosed();

  online::Transport& m_transport;
  const std::string m_site;
  std::unique_ptr<platform::WebView> m_webView;
  std::vector<Subscription> m_heard;
  Token m_backKey;
  RoutineHandle m_asking;
  bool m_paused = false, m_shown = false, m_isLoaded = false;
  int m_lastPromoId = 0;
};
}  // namespace Service
