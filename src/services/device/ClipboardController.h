#pragma once
#include <string>

#include "core/Manager.h"

namespace services {

// Copies to the clipboard and reads from it. A phone may answer a reading late, so the text always comes by event.
class ClipboardController : public Manager {
 public:
  void CopyText(const std::string& text);
  void CopyTextTopWin(const std::string& text) { CopyText(text); }
  void StartGetText();               // each call is answered once
  Event<std::string> ClipboardRead;  // on a later frame

 private:
  Routine Answer();
};

}  // namespace services
