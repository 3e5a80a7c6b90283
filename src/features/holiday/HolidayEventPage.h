#pragma once
#include <string>

#include "api/Asking.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "features/holiday/Holiday.h"
#include "shell/loading/LoadingContent.h"
#include "shell/pages/DefaultPage.h"

namespace features::holiday {

// What the casino says of the season.
struct HolidayEventModel {
  std::string letter, url;  // the player's own wish, and a film
  bool isFinal = false;
  std::string mainText, buttonText, rulesUrl;
  std::string rulesText, rulesTitle, date;
};

// The page of a season: the player writes one wish; later there is a film, and a word when it is over. Data:
// "loadingContent",
// "mainText", "date", "input", "letter" (the wish that was sent), "send", "watch", "write" and "final" (the two views),
// "finalText", "rules" (a panel) with "rulesTitle", "rulesText" and "rulesLink".
class HolidayEventPage : public DefaultPage {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

  void AskToSend();
  void Watch();
  void ToggleRules();
  void OpenRulesLink();

 private:
  void Ask();
  void Take(const ReqEvtArgs& answer, void (*read)(HolidayEventModel&, const Json&));
  void Show();
  void SendLetter(const std::string& letter);
  void OnSent(const std::string& letter, bool succeeded);

  Ref<LoadingContent> loadingContent = field("loadingContent");
  Ref<Text> mainText = field("mainText"), date = field("date"), letter = field("letter"),
            finalText = field("finalText");
  Ref<InputField> input = field("input");
  Ref<Button> send = field("send"), watch = field("watch"), rulesLink = field("rulesLink");
  Ref<Object> write = field("write"), final = field("final"), rules = field("rules");
  Ref<Text> rulesTitle = field("rulesTitle"), rulesText = field("rulesText");

  HolidayEventModel model;
  int missing = 0;  // answers
  Question asking[3]{Question(this), Question(this), Question(this)};
  Order sending{this};
};

}  // namespace features::holiday
