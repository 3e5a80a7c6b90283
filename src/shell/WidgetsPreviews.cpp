/*
 * Registers two preview handlers that turn a requested place name into a filled screen. One loads
 * a gallery scene and, once it is loaded, runs a fill function that finds widgets by path and
 * gives them fixed sample values through their ordinary methods. The other opens the shared keypad
 * in the main scene. A handler answers false to a name it doesn't serve. The paths must match the
 * scenes, since a missing one throws.
 */
#include "core/time/ServerClock.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Preview.h"
#include "engine/ui/Touch.h"
#include "shell/ShellPreviews.h"
#include "shell/avatar/ViewPersonal.h"
#include "shell/carousel/SnapCarousel.h"
#include "shell/fields/UniversalNumericPad.h"
#include "shell/fields/ValidatedField.h"
#include "shell/helpers/TouchHelpers.h"
#include "shell/lists/RecycledList.h"
#include "shell/loading/LoadingOverlay.h"
#include "shell/loading/LoadingPanelOnce.h"
#include "shell/tabs/MarquellRulesPartButton.h"
#include "shell/timers/CountdownText.h"
#include "shell/timers/DigitalTimerAnimation.h"
#include "shell/widgets/FlyToTarget.h"
#include "shell/widgets/PriceLabel.h"
#include "shell/widgets/ProgressBarWithText.h"
#include "shell/widgets/QrCodeGenerator.h"
#include "shell/widgets/RemotePicture.h"
#include "shell/widgets/TextCounter.h"

// The gallery of what pages are made of, filled as a page would: ./look gallery/widgets, gallery/controls, and the
// keypad: ./look pad/amount.
namespace shell {
namespace {

// The first root that has the path wins, and T may sit on that object or below it, even if
// inactive. The exception covers a missing path only.
template <class T> T* At(const std::string& path) {
  for (Object* root : World::Current().Roots())
    if (Object* found = root->Child("Widgets/Columns/" + path)) return found->GetBelow<T>(Inactive::Include);
  throw std::runtime_error("the gallery has no " + path);
}

void FillGallery() {
  // The post-increment gives 0 for the first tab alone, so that one is selected and the others are
  // switched off.
  for (int i = 0; auto* tab : World::Current().FindAll<MarquellRulesPartButton>()) tab->Select(i++ == 0);

  // The values follow from the index, so a row shows the same after it is reused: index 4 gives
  // "Brellow 5" and (4 * 37 + 12) % 900 = 160, shown as "160.50".
  At<RecycledList>("Left/List/View/List")->Show(300, [](Object& row, int index) {
    constexpr const char* names[] = {"Brellow", "Соревнование", "Gorvessa", "Quarvel"};
    row.NeedChild("Name")->Need<Text>()->SetText(std::string(names[index % 4]) + " " + std::to_string(index + 1));
    row.NeedChild("Sum")->Need<Text>()->SetText(std::to_string((index * 37 + 12) % 900) + ".50");
  });
  for (auto [name, note] : {std::pair("Loading", RecycledList::Note::Loading),
                            {"Empty", RecycledList::Note::Empty},
                            {"Failed", RecycledList::Note::Failed}})
    At<RecycledList>(std::string("Left/Notes/") + name)->ShowNote(note);

  At<SnapCarousel>("Middle/Snap/Carousel")->GoToPage(2);
  // 0.34 of a day is 8 hours, 9 minutes and 36 seconds, so every unit of the timer has something
  // to show.
  At<DigitalTimerAnimation>("Middle/Timers/Flip")->SetDigitalTimer(ServerNow().AddDays(2.34));
  auto* plain = At<BasicCountdownTimer>("Middle/Timers/Plain");
  plain->Init(ServerNow().AddDays(1.1));
  plain->StartCountdown();
  auto* counter = At<TextCounter>("Middle/Amounts/Count");
  counter->UpdateValue(0, Decimal(12840.5), false);
  At<PriceLabel>("Middle/Amounts/Price")->Show(250, Rubies);
  auto* price = At<PriceLabel>("Middle/Amounts/Price");
  // The start is a point worked out now, the target is handed over as an object.
  At<FlyToTarget>("Middle/Amounts/Flights")
      ->Fly({.from = price->Host()->WorldCenter(), .to = counter->Host(), .picture = "icons/ruby", .count = 6});
  // Names under .invalid never resolve, so the picture can't arrive.
  At<RemotePicture>("Middle/Pictures/Waiting")->Show("https://nowhere.invalid/picture.png");
  At<ProgressBarWithText>("Right/Progress/Bar")->ShowProgressBar(320, 500, true);
  At<FoggingNode>("Right/Progress/Fogged/Fog")->SetActiveFog(true);
  auto* tab = At<LoadingPanelOnce>("Right/Progress/Tab");
  tab->Init({0});
  tab->ShowLoadingPanel(0);
  At<InputField>("Right/Fields/Date")->SetText("12051990");
  // Static, so that the handle outlives this function.
  static LoadingOverlay::Wait wait;
  wait = At<LoadingOverlay>("Middle/Pictures/Page")->Show();
}

void FillControls() {
  for (const char* pressed : {"Buttons/Pressed0", "Buttons/Pressed1"})
    At<Button>(std::string("Left/") + pressed)->Host()->SetScale(0.92f);
  At<ValidatedField>("Middle/Fields/Wrong")->ShowErrorText("PassField0");
  At<UiHighlighter>("Left/Chosen/Lit")->Highlight();
  At<ItemAnimationBySelect>("Left/Chosen/Item")->Select();
  // i is raised before the test: the first face is male, the second female, and so on by turns.
  for (int i = 0; auto* face : World::Current().FindAll<ViewPersonal>())
    face->GenerateRandomAvatar(++i % 2 ? Sex::male : Sex::female);
  At<PairAnimationDigit>("Right/Rows/Hours")->TrySetDigitWithoutAnimation(42);
  At<QrCodeGenerator>("Right/Code/Code")->GenerateQrCode("https://marquell.example/friend/2001");
  At<PriceLabel>("Right/Code/Price")->Show(250, Rubies);
  Touch::Current().Press(At<Button>("Left/Menu/Held")->Host()->WorldCenter());
}

const Preview::Known widgets("widgets", [](const std::string& name) {
  if (name != "gallery/widgets" && name != "gallery/controls") return false;
  bool isControls = name == "gallery/controls";
  std::string file = isControls ? "widgets/controls" : "widgets/gallery";
  // Subscribed before the load begins, so that the event can't be missed. The lambda copies file
  // and isControls because it runs after this handler has returned.
  World::Current().SceneLoaded.Subscribe(&World::Current(), [=](const std::string& scene) {
    if (scene == file) CallLater(&World::Current(), 0.05f, isControls ? FillControls : FillGallery);
  });
  World::Current().LoadScene(file);
  return true;
});

const Preview::Known pad("pad", [](const std::string& name) {
  if (!name.starts_with("pad")) return false;
  return InMainScene([name] {
    auto* pad = UniversalNumericPad::Instance();
    bool isWrong = name == "pad/wrong";
    // "pad/wrong" opens with 999, above the maximum of 500; other names starting with "pad" get
    // 120.5, which lies within 5 to 500.
    pad->Open(pad, {.type = isWrong ? NumericPadInputType::Integer : NumericPadInputType::Decimal,
                    .title = "Deposit",
                    .value = isWrong ? "999" : "120.5",
                    .min = 5,
                    .max = 500});
  });
});

}  // namespace
}  // namespace shell
