#include "services/device/ClipboardController.h"

#include "engine/device/Clipboard.h"

namespace services {
namespace {

const Component::Known<ClipboardController> known;

}  // namespace

void ClipboardController::CopyText(const std::string& text) { WriteClipboard(text); }

void ClipboardController::StartGetText() { Answer(); }

Routine ClipboardController::Answer() {
  co_await NextFrame();
  ClipboardRead.Raise(ReadClipboard());
}

}  // namespace services
