#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "features/contests/ContestController.h"
#include "features/contests/ContestRows.h"
#include "lobby/tiles/LinkPanel.h"

namespace features::contests {
namespace {

// The lobby's tile of the contests: the one that runs or comes next, and how long that takes. "time": what stands there
// only with a contest.
class ContestLobbyItem : public LinkPanel {
 public:
  void Initialize(const LobbyGamePanelData& data, int index) override {
    LinkPanel::Initialize(data, index);
    dayCount->Completed.Subscribe(this, &ContestLobbyItem::Ask);
    time->SetActive(false);
    auto* contests = GetController<ContestController>();
    if (contests) contests->OnGetContestLobbyData.Subscribe(this, &ContestLobbyItem::SetData);
    if (!data.LobbyGame) Ask();  // a copy hears the answer too
  }

 private:
  void Ask() {
    if (auto* contests = GetController<ContestController>()) contests->GetNearestContest();
  }
  void SetData(const ContestLobbyData& data) {
    bool isThere = !data.NameContest.empty() && Now() < data.DateEnd, hasStarted = Now() >= data.DateStart;
    time->SetActive(isThere);
    if (isThere) title->SetText(data.NameContest);
    else title->SetTerm("PageContestsRoot");
    contestImage->Show(isThere ? data.UrlImage : "");
    if (!isThere) return dayCount->Hide();
    caption->SetTerm(hasStarted ? "ContestsEndsIn" : "ContestsStartsIn");
    dayCount->Show(hasStarted ? data.DateEnd : data.DateStart);
  }

  Ref<RemotePicture> contestImage = field("contestImage");
  Ref<Text> title = field("title"), caption = field("caption");
  Ref<DayCount> dayCount = field("dayCount");
  Ref<Object> time = field("time");
};
const Component::Known<ContestLobbyItem> known;

}  // namespace
}  // namespace features::contests
