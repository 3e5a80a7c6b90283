#pragma once
#include <unistd.h>

#include <cstdlib>

#include "services/web/WebView.h"

// Web pages open in the engine that players have; everywhere else in the tests there is none.
struct RealBrowser {
  const bool hadSandbox = services::WebEngine::hasSandbox;
  const double timeout = services::WebView::timeout;
  RealBrowser() {
    unsetenv("MARQUELL_BROWSER");
    services::WebEngine::hasSandbox = getuid() != 0;
    services::WebView::timeout = 300;  // machines are busy
  }
  ~RealBrowser() {
    setenv("MARQUELL_BROWSER", "missing", 1);
    services::WebEngine::hasSandbox = hadSandbox;
    services::WebView::timeout = timeout;
  }
};
