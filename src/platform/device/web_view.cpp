#include "platform/device/web_view.h"

#include "engine/device/application.h"
#include "platform/device/browser.h"

namespace platform {
WebView::WebView()
    : m_onFocus(application().focused.connect([this](bool focused) {
        if (!focused || !std::exchange(m_visible, false)) return;
        m_closed = true;
        WebViewClosed();
      })) {}

void WebView::Load(const std::string& url) {
  m_url = url;
  m_loaded = isWebUrl(url);
  WebViewLoaded(m_loaded);
}

void WebView::Show() {
  m_closed = false;
  if (m_loaded && !std::exchange(m_visible, true)) openUrl(m_url);
}
}  // namespace platform
