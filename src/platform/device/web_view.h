#pragma once
#include <string>

#include "engine/scene/event.h"

namespace platform {
// Shows a web page in the device's browser. The page counts as closed when the game has the focus again.
class WebView {
 public:
  Event<bool> WebViewLoaded;  // raised by Load(); false: the address is no web address
  Event<> WebViewClosed;

  WebView();
  void Load(const std::string& url);
  void Show();
  void Hide() { m_visible = false; }
  bool Loaded() const { return m_loaded; }
  bool Closed() const { return m_closed; }

 private:
  std::string m_url;
  bool m_loaded = false, m_closed = false, m_visible = false;
  Subscription m_onFocus;
};
}  // namespace platform
