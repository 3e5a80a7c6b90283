#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "features/contests/ContestController.h"
#include "features/contests/ContestRows.h"
#include "lobby/grid/ILobbyPanel.h"
#include "lobby/stickers/StickerSetter.h"

namespace features::contests {
namespace {

// The lobby's tile of the contests: the one that runs or comes next, and how long that takes. Data: "contestImage", "title",
// "caption", "dayCount", "time" (what stands there only with a contest), "stickersContainer".
class ContestLobbyItem : public Component, public ILobbyPanel {
 public:
  void Initialize(const LobbyGamePanelData& data, int) override {
    isClickable = data.CheckIsClickable;
    Host()->SetSize(SizeOfTile(data.SizeType));
    stickerSetter.InitStickers(stickersContainer);
    stickerSetter.SetSticker(stickersContainer, data.Stickers);
    Get<Button>()->Clicked.Subscribe(this, &ContestLobbyItem::OnClick);
    dayCount->Completed.Subscribe(this, &ContestLobbyItem::Ask);
    time->SetActive(false);
    auto* contests = GetController<ContestController>();
    if (contests) contests->OnGetContestLobbyData.Subscribe(this, &ContestLobbyItem::SetData);
    if (!data.LobbyGame) Ask();  // a copy hears the answer too
  }
  void UpdateStatus() override {}
  PageId GetPanelPageId() const override { return PageId::ContestsRoot; }
  void EnableTile() override {}
  void DisableTile() override {}

 private:
  void OnClick() {
    if (!isClickable || isClickable()) OpenPage(IsDemo() ? PageId::Login : PageId::ContestsRoot, {}, IsDemo());
  }
  void Ask() {
    if (auto* contests = GetController<ContestController>()) contests->GetNearestContest();
  }
  void SetData(const ContestLobbyData& data) {
    bool isThere = !data.NameContest.empty() && Now() < data.DateEnd, hasStarted = Now() >= data.DateStart;
    time->SetActive(isThere);
    isThere ? title->SetText(data.NameContest) : title->SetTerm("PageContestsRoot");
    contestImage->Show(isThere ? data.UrlImage : "");
    if (!isThere) return dayCount->Hide();
    caption->SetTerm(hasStarted ? "ContestsEndsIn" : "ContestsStartsIn");
    dayCount->Show(hasStarted ? data.DateEnd : data.DateStart);
  }

  Ref<RemotePicture> contestImage = field("contestImage");
  Ref<Text> title = field("title"), caption = field("caption");
  Ref<DayCount> dayCount = field("dayCount");
  Ref<Object> time = field("time");
  Ref<StickersContainer> stickersContainer = field("stickersContainer");
  StickerSetter stickerSetter;
  std::function<bool()> isClickable;
};
const Component::Known<ContestLobbyItem> known("ContestLobbyItem");

}  // namespace
}  // namespace features::contests
