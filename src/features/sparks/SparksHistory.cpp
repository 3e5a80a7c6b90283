#include "api/Asking.h"
#include "core/IPlayer.h"
#include "engine/ui/UIExtensions.h"
#include "features/sparks/SparkRequests.h"
#include "features/sparks/SparksData.h"
#include "services/text/NumberFormatHelper.h"
#include "services/theme/Themed.h"
#include "shell/avatar/ProfileWidget.h"
#include "shell/carousel/PagesCarousel.h"
#include "shell/lists/PagedList.h"
#include "shell/tabs/SubPageWithTab.h"

// What past raffles brought: the player himself, and the winners of the last one.
namespace features::sparks {
namespace {

std::string Sum(const AmountType& amount) { return NumberFormatHelper::Instance().GetCurrencyFormat(amount.Amount); }

// Begins with the player's own raffles.
class SparksHistoryPage : public SubPageWithTab {
 public:
  void Activate(const Param& param) override {
    SubPageWithTab::Activate(param);
    isOpen = true;
    carousel->GoToPage(0);
    RaiseOnLoadDataTab(this);
  }
  void Deactivate() override {
    SubPageWithTab::Deactivate();
    isOpen = false;
  }
  bool IsOpen() const { return isOpen; }

 private:
  Ref<PagesCarousel> carousel = field("pagesCarousel");
  bool isOpen = false;
};
const Component::Known<SparksHistoryPage> page;

// A panel of the history: asks each time it opens, and fills its list.
template <class Entry> class HistoryPanel : public DefaultCarouselPage {
 public:
  void Activate(const Param& param) override {
    DefaultCarouselPage::Activate(param);
    if (auto* tab = GetInParents<SparksHistoryPage>(); !tab || !tab->IsOpen()) return;
    entries.Open(list, {.ask = [this](const Page& all) { Ask(all); },
                        .show = [this](Object& row, const Entry& entry) { Fill(row, entry); }});
  }
  void Deactivate() override {
    DefaultCarouselPage::Deactivate();
    question.LetGo();
  }

 protected:
  virtual Request MakeRequest() const = 0;
  virtual std::optional<std::vector<Entry>> Read(const ReqEvtArgs& answer) const = 0;
  virtual void Fill(Object& row, const Entry& entry) const = 0;

 private:
  using Page = typename PagedList<Entry>::Page;
  void Ask(const Page& all) {
    Request request = Quietly(MakeRequest());  // the list says itself that it failed
    question.Ask(request, [this, all](const ReqEvtArgs& answer) {
      auto came = Read(answer);
      if (came) all.Arrived(std::move(*came), false);
      else all.Failed();
    });
  }

  Ref<RecycledList> list = field("list");
  Question question{this};
  PagedList<Entry> entries;
};

void Write(const Object& row, const char* name, const std::string& text) {
  if (Object* child = row.Child(name)) child->Get<Text>()->SetText(text);
}

class MyHistorySpark : public HistoryPanel<MySparkHistory> {
  struct Wrapper {
    std::vector<MySparkHistory> history = field("history");
  };
  Request MakeRequest() const override { return SparkRequests::GetMyHistoryData(); }
  std::optional<std::vector<MySparkHistory>> Read(const ReqEvtArgs& answer) const override {
    auto data = ReadAnswer<Wrapper>(answer);
    return data ? std::optional(std::move(data->history)) : std::nullopt;
  }
  void Fill(Object& row, const MySparkHistory& entry) const override {
    Write(row, "Date", entry.DateDraw.Text("dd.MM.yyyy"));
    Write(row, "Sparks", Sum(entry.Collected));
    Write(row, "Won", "+" + Sum(entry.Prize));
  }
};
const Component::Known<MyHistorySpark> mine;

class BestWinerHistorySpark : public HistoryPanel<TopWinSparkHistory> {
  struct Wrapper {
    std::vector<TopWinSparkHistory> winners = field("winners");
  };
  Request MakeRequest() const override { return SparkRequests::GetTopWinerSparksHistoryData(); }
  std::optional<std::vector<TopWinSparkHistory>> Read(const ReqEvtArgs& answer) const override {
    auto data = ReadAnswer<Wrapper>(answer);
    return data ? std::optional(std::move(data->winners)) : std::nullopt;
  }
  void Fill(Object& row, const TopWinSparkHistory& entry) const override {
    row.GetBelow<ProfileWidget>(Inactive::Include)->SetWidgetFromData(entry.AvatarData);
    Write(row, "Sparks", Sum(entry.Collected));
    Write(row, "Won", "+ " + Sum(entry.Prize));
    row.Child("Mine")->SetActive(entry.ItsMe);
  }
};
const Component::Known<BestWinerHistorySpark> winners;

}  // namespace
}  // namespace features::sparks
