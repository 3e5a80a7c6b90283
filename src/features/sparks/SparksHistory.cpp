#include "core/IPlayer.h"
#include "engine/ui/UIExtensions.h"
#include "features/sparks/SparkRequests.h"
#include "features/sparks/SparksData.h"
#include "services/text/NumberFormatHelper.h"
#include "services/theme/Themed.h"
#include "shell/avatar/ProfileWidget.h"
#include "shell/carousel/ListCarouselPage.h"

// What past raffles brought: the player himself, and the winners of the last one.
namespace features::sparks {
namespace {

std::string Sum(const AmountType& amount) { return NumberFormatHelper::Instance().GetCurrencyFormat(amount.Amount); }

// Begins with the player's own raffles.
class SparksHistoryPage : public SubPageWithTab {
 public:
  void Activate(const Param& param) override {
    SubPageWithTab::Activate(param);
    carousel->GoToPage(0);
    RaiseOnLoadDataTab(this);
  }

 private:
  Ref<PagesCarousel> carousel = field("pagesCarousel");
};
const Component::Known<SparksHistoryPage> page;

void Write(const Object& row, const char* name, const std::string& text) {
  if (Object* child = row.Child(name)) child->Need<Text>()->SetText(text);
}

class MyHistorySpark : public ListCarouselPage<MySparkHistory> {
  struct Wrapper {
    std::vector<MySparkHistory> history = field("history");
  };
  Request MakeRequest(const Page&) const override { return SparkRequests::GetMyHistoryData(); }
  Came Read(const ReqEvtArgs& answer) const override {
    auto data = ReadAnswer<Wrapper>(answer);
    return data ? Came({std::move(data->history), false}) : std::nullopt;
  }
  void Fill(Object& row, const MySparkHistory& entry) const override {
    Write(row, "Date", entry.DateDraw.Text("dd.MM.yyyy"));
    Write(row, "Sparks", Sum(entry.Collected));
    Write(row, "Won", "+" + Sum(entry.Prize));
  }
};
const Component::Known<MyHistorySpark> mine;

class BestWinnerHistorySpark : public ListCarouselPage<TopWinSparkHistory> {
  struct Wrapper {
    std::vector<TopWinSparkHistory> winners = field("winners");
  };
  Request MakeRequest(const Page&) const override { return SparkRequests::GetTopWinnerSparksHistoryData(); }
  Came Read(const ReqEvtArgs& answer) const override {
    auto data = ReadAnswer<Wrapper>(answer);
    return data ? Came({std::move(data->winners), false}) : std::nullopt;
  }
  void Fill(Object& row, const TopWinSparkHistory& entry) const override {
    row.NeedBelow<ProfileWidget>(Inactive::Include)->SetWidgetFromData(entry.AvatarData);
    Write(row, "Sparks", Sum(entry.Collected));
    Write(row, "Won", "+ " + Sum(entry.Prize));
    row.NeedChild("Mine")->SetActive(entry.ItsMe);
  }
};
const Component::Known<BestWinnerHistorySpark> winners;

}  // namespace
}  // namespace features::sparks
