#include "api/Asking.h"
#include "engine/ui/Text.h"
#include "shell/pages/DefaultPage.h"

namespace features::forecast {
using namespace shell;
namespace {

class ForecastPage : public DefaultPage {
 public:
  void Activate(const Param& param) override {
    DefaultPage::Activate(param);
    question.Ask(Make(GET, {"Forecast", "/api/v2/forecast"}), [this](const ReqEvtArgs& answer) {
      if (answer.IsSuccessResponse()) today->SetText(answer.parsedContent["today"].Text());
    });
  }

 private:
  Ref<Text> today = field("today");
  Question question{this};
};
const Component::Known<ForecastPage> known;

}  // namespace
}  // namespace features::forecast
