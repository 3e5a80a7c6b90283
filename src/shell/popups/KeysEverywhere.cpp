#include "core/ControllersManager.h"
#include "engine/device/Display.h"
#include "engine/draw/FullScreen.h"
#include "engine/ui/Settling.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Touch.h"
#include "services/popups/PopupManager.h"
#include "services/popups/PopupUniversal.h"
#include "shell/fields/UniversalNumericPad.h"
#include "shell/popups/Beside.h"

namespace shell {
namespace {

const Component::Known<Beside> beside;

// The ground around what stands in the middle of the screen, if it lies over a page. It may be covered to its edges.
Object* GroundOfTop() {
  const Graphic* top = Stage::Current().At(Stage::Current().ToPlace(Display::Shared().Size() / 2));
  for (Object* at = top ? top->Host() : nullptr; at; at = at->Parent()) {
    if (at->Get<IBeside>()) return at;
    for (Object* child : at->Children())
      if (child->IsActive() && child->Get<Beside>()) return child;
  }
  return nullptr;
}

// Escape puts away what lies on top, one thing at each press, and answers no question with "yes". It leads out of no
// page and touches no round. False: it is for the field or the web page in which he writes.
bool PutAwayTop() {
  auto* pad = UniversalNumericPad::Instance();
  if (pad && pad->PutAway()) return true;  // first, as it may stand below the field in which he writes
  const Object* written = Touch::Current().Selected();
  const bool isPad = pad && written == pad->Host();
  if (written && !isPad && written->Get<ITyping>() && IsInReach(written)) return false;
  if (auto* popups = GetController<PopupManager>(); popups && popups->CurrentPopup()) {
    popups->TapBeside();
  } else if (Object* ground = GroundOfTop()) {
    PointerEvent tap;
    tap.touched = ground;
    if (auto* taker = ground->Get<IPointerClick>(); taker && !Settling::HoldsTap(ground, Touch::keyboard))
      taker->OnPointerClick(tap);
  } else if (IsFullScreen()) {
    SetFullScreen(false);
  }
  return true;
}

// Return presses the only button of a notice, but chooses nothing for him.
bool PutAwayNotice() {
  auto* popups = GetController<PopupManager>();
  auto* notice = popups ? dynamic_cast<services::PopupUniversal*>(popups->CurrentPopup()) : nullptr;
  if (!notice || !notice->IsNotice()) return false;
  popups->TapBeside();
  return true;
}

// What these keys do, they do on every page. Who presses Return again and again, as a notice comes or goes by
// it, hasn't read what has only just come.
class KeysEverywhere : public Component {
 public:
  void OnCreate() override { Touch::Current().KeyComes.Subscribe(this, &KeysEverywhere::OnKey); }
  void OnStart() override {
    if (auto* popups = GetController<PopupManager>())
      popups->PopupEndShow.Subscribe(this, [this](IPopup*) { notice.IsNow(); });
  }

 private:
  void OnKey(const KeyPress& press, bool& isTaken) {
    if (press.key == "Escape") isTaken = PutAwayTop();
    if (press.key == "F11") SetFullScreen(!IsFullScreen());
    const bool isReturn = press.key == "Return", hasSeen = !notice.Holds(Touch::keyboard);
    if (isReturn && !hasSeen && hasAnswered) {
      isTaken = true;  // it was meant for the notice that has gone, and must pay nothing below
    } else {
      if (isReturn && hasSeen && !IsForWritten()) isTaken = PutAwayNotice();
      hasAnswered = isReturn && isTaken;
      if (hasAnswered) notice.IsNow();
    }
    sent = isReturn ? Touch::Current().Selected() : nullptr;
  }

  // Who is writing as a notice comes doesn't see it yet: his Return was meant to send that.
  bool IsForWritten() const {
    const Object* written = Touch::Current().Selected();
    return written && written->Get<ITyping>() && (written != sent.Get() || IsInReach(written));
  }

  LastChange notice{.seconds = 1, .betweenTaps = 1};
  Ref<Object> sent;          // where he writes, if Return was the last key there
  bool hasAnswered = false;  // his last key has closed a notice
};
const Component::Known<KeysEverywhere> known;

}  // namespace
}  // namespace shell
