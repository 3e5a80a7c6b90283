#include "api/DuplicateRequestsManager.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "engine/base/Log.h"
#include "engine/motion/TweenAnimation.h"
#include "features/marketplace/MarketplaceData.h"
#include "features/marketplace/MarketplaceRequests.h"
#include "lobby/tiles/LinkPanel.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/timers/BasicCountdownTimer.h"
#include "shell/widgets/RemotePicture.h"

namespace features::marketplace {
namespace {

struct LobbyMarketPlaceItemData {
  std::string Image = field("image");
  DateTime StartDate = DateOf(field("startDate"));
  features::marketplace::ItemType ItemType = GetItemType(field("itemType"));
  bool operator==(const LobbyMarketPlaceItemData&) const = default;
};

struct ShortLobbyMarketPlaceData {
  std::vector<LobbyMarketPlaceItemData> Items = field("items");
  float ScrollInterval = field("scrollInterval"), ScrollDuration = field("scrollDuration");  // seconds
  bool operator==(const ShortLobbyMarketPlaceData&) const = default;
};

// The lobby's tile of the marketplace: shows by turns what comes next there. Data besides: "scenes" (two that take
// turns: each plays "start" and "finish"), "light" (plays "light" behind a prize that has arrived), "time" (with
// "timer"; its "slider" goes out and back) and "begun" (what stands there instead once that is over), "title".
class LobbyMarketPlacePanel : public LinkPanel {
 public:
  void Initialize(const LobbyGamePanelData& data, int index) override {
    LinkPanel::Initialize(data, index);
    if (auto* navigator = GetController<IPageNavigator>())
      navigator->PageChanged.Subscribe(this, &LobbyMarketPlacePanel::OnPageChanged);
    timer->Completed.Subscribe(this, &LobbyMarketPlacePanel::ShowTime);
    Ask();
  }
  void EnableTile() override {
    isPaused = false;
    Ask();
  }
  void DisableTile() override {
    isPaused = true;
    turning.Kill();
  }

 private:
  void OnPageChanged(IPage* page) {
    isInLobby = page->PageIdentifier() == PageId::GameSelector;
    if (isInLobby) Ask();
    else turning.Kill();
  }

  void Ask() {
    auto* questions = GetController<DuplicateRequestsManager>();
    if (!questions || std::exchange(sendingRequest, true)) return;
    auto answered = [this](const ReqEvtArgs& answer) {
      sendingRequest = false;
      if (answer.IsSuccessResponse()) SetLobbyPanel(ReadRecord<ShortLobbyMarketPlaceData>(answer.parsedContent));
      Wait();
    };
    questions->SendRequestWithTimer(Quietly(MarketplaceRequests::GetNearestMarketplaceItem()), 30,
                                    WhileAlive(this, answered));
  }

  void SetLobbyPanel(ShortLobbyMarketPlaceData answer) {
    if (answer.Items.empty() && Host()->IsActive()) MQLogger::LogError("Please Check Raffle setting in BO");
    Host()->SetActive(!answer.Items.empty());
    if (answer.Items.empty()) return;        // `shown` stays: a turn that still runs reads it
    if (shown == answer) return ShowTime();  // a sale may have begun
    shown = std::move(answer);
    current = std::min(current, shown.Items.size() - 1);
    Picture(front)->Show(shown.Items[current].Image);
    ShowTime();
  }

  void Wait() {
    turning.Kill();
    if (shown.Items.empty() || shown.ScrollInterval <= 0 || !isInLobby || isPaused || !Host()->IsActive()) return;
    turning = CallLater(this, shown.ScrollInterval, [this] { PlayAnimation(); });
  }

  // One scene ends, the other begins. Meanwhile the countdown goes out of sight and comes back with the other date.
  void PlayAnimation() {
    Wait();
    if (begun->IsActive() && shown.Items[current].ItemType == ItemType::Raffle) Ask();  // it ends soon
    if (shown.Items.size() < 2) return ShowTime();
    constexpr float betweenScenes = 0.5f, untilLight = 0.35f;
    current = (current + 1) % shown.Items.size();
    scenes[front]->Play("finish");
    front = 1 - front;
    coming = Sequence(this);
    coming.AppendInterval(betweenScenes);
    coming.AppendCallback([this] {
      Picture(front)->Show(shown.Items[current].Image);
      scenes[front]->Play("start");
    });
    coming.AppendInterval(untilLight);
    coming.AppendCallback([this] { light->Play("light"); });

    const float third = std::max(0.0f, shown.ScrollDuration) / 3;
    sliding.Kill();  // it may take longer than the pause between two
    sliding = Sequence(this);
    sliding.Append(MoveYTo(slider, -slider->Size().y - 10, third).SetEase(Ease::InQuad));
    sliding.AppendCallback([this] { ShowTime(); });
    sliding.AppendInterval(third);
    sliding.Append(MoveYTo(slider, 0, third).SetEase(Ease::OutQuad));
  }

  void ShowTime() {
    const auto& item = shown.Items[current];
    const bool isProduct = item.ItemType == ItemType::Product;
    timer->Init(item.StartDate);
    const bool hasBegun = timer->SecondsLeft() <= 0;
    begun->SetActive(hasBegun);
    begun->NeedBelow<Text>(Inactive::Include)->SetTerm(isProduct ? "MarketOnSale" : "MarketRafflePlayingNow");
    time->SetActive(!hasBegun);
    if (title) title->SetPosition({title->Rect().position.x, hasBegun ? 0 : 16.0f});  // a line less below it
    if (hasBegun) return;
    caption->SetTerm(isProduct ? "MarketOnSaleIn" : "MarketDrawIn");
    timer->StartCountdown();
  }
  RemotePicture* Picture(size_t index) const { return scenes[index]->GetBelow<RemotePicture>(Inactive::Include); }

  std::vector<Ref<TweenAnimation>> scenes = field("scenes");
  Ref<TweenAnimation> light = field("light");
  Ref<Object> slider = field("slider");
  Ref<BasicCountdownTimer> timer = field("timer");
  Ref<Text> caption = field("caption");  // what the countdown leads to
  Ref<Object> time = field("time"), begun = field("begun"), title = field("title");
  ShortLobbyMarketPlaceData shown = Default<ShortLobbyMarketPlaceData>();
  size_t current = 0, front = 0;
  bool sendingRequest = false, isInLobby = true, isPaused = false;
  Tween turning;
  Sequence coming, sliding;
};
const Component::Known<LobbyMarketPlacePanel> known;

}  // namespace
}  // namespace features::marketplace
