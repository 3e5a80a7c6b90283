#include "app/PhoneMessage.h"

#include "engine/device/DeepLink.h"
#include "engine/device/Display.h"
#include "engine/device/OpenOutside.h"
#include "engine/scene/World.h"

namespace app {
namespace {

constexpr Vec2 away{0, 140}, shown{0, -12}, belowBalance{0, -92};
constexpr double staysFor = 30, newsStaysFor = 6;  // seconds

const Component::Known<PhoneMessage> message;

}  // namespace

void PhoneMessage::OnCreate() { button->Clicked.Subscribe(this, &PhoneMessage::OnClick); }

void PhoneMessage::Show(const std::string& text) {
  const size_t address = std::min(text.find("http://"), text.find("marquell://"));
  link = address == text.npos ? "" : text.substr(address);
  std::string said = text.substr(0, address);
  while (said.ends_with(' ') || said.ends_with(':')) said.pop_back();
  words->SetText(said);
  showing = CoShow();
}

Routine PhoneMessage::CoShow() {
  // He reads of a win while it is counted into his balance, which upright stands where messages come.
  const bool isNews = link.starts_with("marquell");
  const Vec2 place = isNews && Display::Shared().IsPortrait() ? belowBalance : shown;
  moving.Kill();
  moving = MoveTo(Host(), place, 0.3f).SetClock(TweenClock::Real);
  for (double end = Time().real + (isNews ? newsStaysFor : staysFor); Time().real < end;) co_await NextFrame();
  moving = MoveTo(Host(), away, 0.3f).SetClock(TweenClock::Real);
}

void PhoneMessage::OnClick() {
  if (link.starts_with("http")) OpenOutside(link);
  if (link.starts_with("marquell")) {
    DeepLink::Shared().address = link;
    DeepLink::Shared().Again.Raise();
  }
  Leave();
}

void PhoneMessage::Leave() {
  showing = {};
  moving.Kill();
  moving = MoveTo(Host(), away, 0.3f).SetClock(TweenClock::Real);
}

}  // namespace app
