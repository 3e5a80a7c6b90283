#include "api/INetworkTransportSystem.h"
#include "core/ControllersManager.h"
#include "core/games/GamePicture.h"
#include "core/names/SubPageId.h"
#include "core/pages/ServerActionPageMapping.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Settling.h"
#include "engine/ui/Text.h"
#include "services/theme/ColorThemeManager.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/push/DataPushManager.h"

namespace shell {

// A card of the casino's: it slides in, stays a while and goes; a swipe sends it away, a tap leads where it points.
// "amount": Texts; "gold": marks a promotion; "hidden": how far it waits beside its place.
class DataPushCard : public Component, public IDataPushCard, public IDrag {
 public:
  void Init(const PushData& data, bool pictureComes) override {
    push = data;
    place = Host()->Rect().position;
    Host()->SetPosition(place + hidden);
    if (title)
      title->SetText(TextLength(data.Title) > longestTitle ? Substring(data.Title, 0, longestTitle - 3) + "..."
                                                           : data.Title);
    auto parts = Split(data.Message, ":");
    bool hasAmount = data.Skin == PushSkin::BIGWIN && parts.size() > 1;
    if (message) message->SetText(hasAmount ? parts[0] : data.Message);
    if (amount) amount->SetText(hasAmount ? parts[1] : "");
    std::string picture = core::PictureOf(core::GameOf(data.Target), "tile_single");
    if (icon && !pictureComes && !picture.empty()) icon->SetPictureName(picture);
    if (gold) gold->SetActive(data.Skin == PushSkin::PROMO);
    if (data.Skin != PushSkin::BIGWIN) Dress(data.Skin == PushSkin::PROMO);
    if (button) button->Clicked.Subscribe(this, &DataPushCard::OnClick);
  }
  void SetDownloadedSprite(PicturePtr picture) override {
    if (icon && picture) icon->SetPicture(std::move(picture));
  }
  Routine RunPopup() override {
    if (auto* settling = Get<Settling>()) settling->Restart();  // it may have waited for its turn
    moving = MoveTo(Host(), place, timeMove);
    moving.SetEase(Ease::OutBack).SetClock(TweenClock::Real);  // it takes as long to read while a game runs faster
    double end = Time().real + timeMove + timeShow;
    while (!leaves && Time().real < end) co_await NextFrame();
    moving.Kill();
    moving =
        MoveTo(Host(), leaves ? Host()->Rect().position + away : place + hidden, timeMove).SetClock(TweenClock::Real);
    co_await moving;
  }

  void OnDrag(PointerEvent& event) override {
    moving.Kill();
    Host()->SetPosition(place + event.place - event.pressPlace);
  }
  void OnEndDrag(PointerEvent& event) override {
    Vec2 way = event.place - event.pressPlace;
    float length = std::hypot(way.x, way.y);
    if (length < 40) return void(moving = MoveTo(Host(), place, 0.2f));
    away = way * (1500 / length);
    leaves = true;
  }

 private:
  static constexpr size_t longestTitle = 15;

  // By day promotions have a background of their own; at night all look as in the template.
  void Dress(bool isPromotion) {
    auto* theme = GetController<ColorThemeManager>();
    const std::vector<Color>& colors = isPromotion ? skinPromo : skinRegular;
    if (!theme || theme->IsNightTheme() || !background || colors.size() != 3) return;
    background->SetGradient(colors[0], colors[1]);
    for (Text* words : {title.Get(), message.Get()})
      if (words) words->SetColor(colors[2]);
  }

  void OnClick() {
    if (std::exchange(leaves, true)) return;
    away = hidden;
    if (IsUndisturbed()) return MQLogger::Log("Skip ClickAction because it's blocked push");
    if (push.ClickAction == PushClickAction::URL)
      if (auto* transport = GetController<INetworkTransportSystem>()) transport->OpenLink(push.Target);
    if (push.ClickAction == PushClickAction::PAGE) GoToPage(push.TargetPageId);
  }
  void GoToPage(PageId page) const {
    auto* navigator = GetController<IPageNavigator>();
    auto* pushes = GetController<DataPushManager>();
    if (!navigator || !pushes || navigator->CurrentPageId() == page || !navigator->IsCurrentPageActive() ||
        pushes->IsPageLocked(page))
      return MQLogger::Log("The page " + NameOf(page) + " doesn't open from a card now");
    SubPageId part = ServerActionPageMapping::GetPageData(push.Target).subPageId;
    OpenPage(page, part == SubPageId::None ? Param(page) : Param(part));
  }

  Ref<Text> title = field("title"), message = field("message"), amount = field("amount");
  Ref<Image> icon = field("icon"), background = field("background");
  std::vector<Color> skinRegular = field("skinRegular"), skinPromo = field("skinPromo");  // above, below, letters
  Ref<Object> gold = field("gold");
  Ref<Button> button = field("button");
  Vec2 hidden = field("hidden", Vec2{0, 200});
  float timeMove = field("timeMove", 0.4f), timeShow = field("timeShow", 5.0f);
  PushData push;
  Vec2 place, away;
  bool leaves = false;
  Tween moving;
};

namespace {
const Component::Known<DataPushCard> known;
}

}  // namespace shell
