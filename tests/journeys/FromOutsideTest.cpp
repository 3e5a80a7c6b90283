#include "core/phone/Phone.h"
#include "services/popups/ShowPopup.h"
#include "support/Journey.h"

using namespace core;

namespace {

struct FromOutside : Journey {
  FromOutside() : Journey({.demo = false}) {}
};

}  // namespace

// A card slides in where he may be tapping, and between two popups.
TEST_F(FromOutside, ACardTakesNothingFromWhoeverTapsOn) {
  ASSERT_TRUE(ArrivesInLobby());
  world->Run(1);
  Phone::Current().MessageReceived.Raise(
      {"", "casino", {{"type", "REGULAR"}, {"message", "Hello"}, {"action", "PAGE"}, {"target", "ACCOUNT_INFO"}}});
  ASSERT_TRUE(Until([&] { return At("PushCard") != nullptr; }));
  world->Run(0.25f);
  engine::Touch::Current().Tap(At("PushCard"));  // he meant what stood there
  world->Run(0.2f);
  EXPECT_TRUE(PageIs(PageId::GameSelector));

  services::ShowPopup(PopupData::Universal, "Attention", "OneAtATime", {"Close"});
  auto* next = services::ShowPopup(PopupData::Universal, "Attention", "PageIsClosed", {"Close"});
  AnswerPopup("Ok", 0.2f);
  Tap("PushCard", 2);
  EXPECT_TRUE(PageIs(PageId::Profile));
  EXPECT_EQ(GetController<services::IPopupManager>()->CurrentPopup(), next);  // he hasn't read it yet
}
