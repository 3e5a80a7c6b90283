#include "api/DuplicateRequestsManager.h"
#include "api/requests/MarketplaceRequests.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "engine/ui/CanvasGroup.h"
#include "features/marketplace/MarketplaceData.h"
#include "lobby/tiles/LeadingPanel.h"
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

// The lobby's tile of the marketplace: shows by turns what comes next there. Data besides: "pictures" (two groups that
// take turns), "time" (with "timer") and "onSale", of which one shows, "title".
class LobbyMarketPlacePanel : public LeadingPanel {
 public:
  void Initialize(const LobbyGamePanelData& data, int index) override {
    LeadingPanel::Initialize(data, index);
    if (auto* navigator = GetController<IPageNavigator>())
      navigator->PageChanged.Subscribe(this, &LobbyMarketPlacePanel::OnPageChanged);
    Ask();
  }
  void EnableTile() override { isPaused = false, Ask(); }
  void DisableTile() override { isPaused = true, turning.Kill(); }

 private:
  void OnPageChanged(IPage* page) {
    isInLobby = page->PageIdentifier() == PageId::GameSelector;
    isInLobby ? Ask() : turning.Kill();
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
    Host()->SetActive(!answer.Items.empty());
    if (shown == answer) return;
    shown = std::move(answer);
    if (shown.Items.empty()) return;
    current = std::min(current, shown.Items.size() - 1);
    Picture(front)->Show(shown.Items[current].Image);
    ShowTime();
  }

  void Wait() {
    turning.Kill();
    if (shown.Items.size() < 2 || shown.ScrollInterval <= 0 || !isInLobby || isPaused) return;
    turning = CallLater(this, shown.ScrollInterval, [this] { PlayAnimation(); });
  }

  // The next picture comes from the right, the one before leaves to the left.
  void PlayAnimation() {
    current = (current + 1) % shown.Items.size();
    Object *old = pictures[front]->Host(), *next = pictures[1 - front]->Host();
    float seconds = std::clamp(shown.ScrollDuration, 0.2f, 2.0f);
    front = 1 - front;
    Picture(front)->Show(shown.Items[current].Image);
    next->SetPosition({90, next->Rect().position.y});
    MoveXTo(next, 0, seconds).SetEase(Ease::OutCubic);
    MoveXTo(old, -90, seconds).SetEase(Ease::OutCubic);
    FadeTo(pictures[front], 1, seconds * 0.7f);
    FadeTo(pictures[1 - front], 0, seconds * 0.5f);
    ShowTime();
    Wait();
  }

  void ShowTime() {
    const auto& item = shown.Items[current];
    bool isOnSale = item.ItemType == ItemType::Product && item.StartDate <= Now();
    onSale->SetActive(isOnSale);
    time->SetActive(!isOnSale);
    if (title) title->SetPosition({title->Rect().position.x, isOnSale ? 0 : 16.0f});  // a line less below it
    if (isOnSale) return;
    timer->Init(item.StartDate);
    timer->StartCountdown();
  }
  RemotePicture* Picture(size_t index) const { return pictures[index]->GetBelow<RemotePicture>(Inactive::Include); }

  std::vector<Ref<CanvasGroup>> pictures = field("pictures");
  Ref<BasicCountdownTimer> timer = field("timer");
  Ref<Object> time = field("time"), onSale = field("onSale"), title = field("title");
  ShortLobbyMarketPlaceData shown = Default<ShortLobbyMarketPlaceData>();
  size_t current = 0, front = 0;
  bool sendingRequest = false, isInLobby = true, isPaused = false;
  Tween turning;
};
const Component::Known<LobbyMarketPlacePanel> known("LobbyMarketPlacePanel");

}  // namespace
}  // namespace features::marketplace
