// ./look message/NAME: what the casino sends to players, in each state. Some take a tap first, and so some more
// --frames.
#include "core/RemoteConfig.h"
#include "engine/base/Codes.h"
#include "engine/base/DateTime.h"
#include "engine/base/Home.h"
#include "engine/data/Localization.h"
#include "engine/files/Files.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Preview.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "services/popups/IPopupManager.h"
#include "shell/ShellPreviews.h"
#include "shell/notifications/NotificationController.h"

namespace shell {
namespace {

struct Sample {
  // The button that is pressed when it stands.
  const char *type, *picture = "gift", *target = "PURCHASE", *tap = nullptr;
  bool hasWords = true, isLong = false;
};
const std::map<std::string, Sample, std::less<>> samples = {
    {"white", {"WHITE"}},
    {"black", {"BLACK", "spins"}},
    {"image", {"IMAGE", "party"}},
    {"picture", {"IMAGE", "party", "PURCHASE", nullptr, false}},
    {"plain", {"BLACK", nullptr}},
    {"holiday", {"BLACK", "party"}},
    {"info", {"WHITE", "gift", "PURCHASE", "Info"}},
    {"info-black", {"BLACK", "spins", "PURCHASE", "Info"}},
    {"contacts", {"BLACK", "spins", "PURCHASE", "Card/Contacts/Panel/Call"}},
    {"invitation", {"BLACK", "party", "INVITE", "Card/Glass/Words/Buttons/Ok"}},
    {"research", {"WHITE", "gift", "MARKETING_RESEARCH"}},
    {"long", {"WHITE", "gift", "PURCHASE", nullptr, true, true}},
};

std::string Say(const char* english, const char* russian) {
  return Localization::Instance().LanguageCode() == "ru" ? russian : english;
}

InApp Message(const Sample& sample) {
  InApp message = Default<InApp>();
  InAppData& data = message.data;
  data.type = sample.type;
  data.action = "PAGE";
  data.target = sample.target;
  data.closable = true;
  data.subject = Say("A present for your birthday", "Подарок на день рождения");
  data.message =
      Say("50 free spins are waiting for you in Brellow. They stay for three days.<br><link=\"\"><u>How it "
          "works</u></link>",
          "В игре Brellow вас ждут 50 бесплатных вращений. Они действуют три дня.<br><link=\"\"><u>Как это "
          "работает</u></link>");
  data.buttonText = Say("Take it", "Забрать");
  data.additionalInfo = Say(
      "The spins are played at a bet of 0.20. What they win is yours at once and can be paid out.<br><br>"
      "They end three days after this message, also when they were begun. Each player gets them once.",
      "Вращения играются со ставкой 0,20. Весь выигрыш сразу ваш, его можно вывести.<br><br>"
      "Они действуют три дня с момента этого сообщения, даже если вы уже начали. Каждый игрок получает их один раз.");
  for (int i = 0; sample.isLong && i < 3; ++i) data.message += "<br>" + data.message;
  if (!sample.hasWords) {
    data.subject = data.message = data.additionalInfo = "";
    data.hideButton = true;
  }
  if (sample.picture)
    data.image =
        ToBase64(ReadFile(BuildFolder() / "pictures/messages" / (std::string(sample.picture) + ".png")).value_or(""));
  return message;
}

// The casino celebrates.
struct HolidayConfig : AbstractRemoteConfigService {
  HolidayConfig() : AbstractRemoteConfigService(RemoteConfigServiceType::Default) {}
  void Init() override {}
  void UpdateRemoteValues() override {}
  std::optional<std::string> Find(const std::string& key) const override {
    return key == "inapp_holiday_skin" ? std::optional(R"({"BLACK": true})") : std::nullopt;
  }
};
const Component::Known<HolidayConfig> holidayConfig;

void Celebrate() {
  Template::FromJson(
      *Json::Parse(
          R"({"components": [{"is": "HolidayConfig"}, {"is": "RemoteConfig", "defaultService": ":HolidayConfig"}]})"))
      .Build(nullptr);
  CallLater(&World::Current(), 0.05f, [] { GetModel<PlayerModel>()->ModelUpdated.Raise(); });  // it has started
}

const Preview::Known message("message", [](const std::string& name) {
  auto known = name.starts_with("message/") ? samples.find(name.substr(8)) : samples.end();
  return known != samples.end() && InMainScene([known] {
           if (known->first == "holiday") Celebrate();
           CallLater(&World::Current(), 0.1f, [known] {
             World::Current().Find<NotificationController>()->ShowInAppPopup(Message(known->second));
           });
           if (!known->second.tap) return;
           CallLater(&World::Current(), 1.8f, [known] {
             auto* popup = dynamic_cast<Component*>(NeedController<IPopupManager>()->CurrentPopup());
             popup->Host()->NeedChild(known->second.tap)->Need<Button>()->Click();
           });
         });
});

// "news/long": as much as anybody will ever write.
const Preview::Known news("news", [](const std::string& name) {
  return name.starts_with("news") && InMainScene([isLong = name == "news/long"] {
           News news = Default<News>();
           news.title = Say("Three new games", "Три новые игры");
           news.content =
               Say("Gorvessa, Travessin and Istrelle have opened their doors. The first spin in each is on the house.",
                   "Gorvessa, Travessin и Istrelle уже открыты. Первое вращение в каждой игре за наш счёт.");
           for (int i = 0; isLong && i < 4; ++i) news.content += " " + news.content, news.title += " " + news.title;
           news.finishShow = std::to_string(DateTime::UtcNow().AddDays(1).ToUnixMs());
           World::Current().Find<NotificationController>()->ShowNewsPopup(news);
         });
});

const Preview::Known quiz("quiz", [](const std::string& name) {
  return name == "quiz" && InMainScene([] {
           Quiz quiz = Default<Quiz>();
           quiz.startTitle = Say("Which games suit you?", "Какие игры вам подходят?");
           quiz.startDescription = Say("Five short questions, and the lobby knows what you like.",
                                       "Пять коротких вопросов, и лобби будет знать, что вам нравится.");
           World::Current().Find<NotificationController>()->ShowQuizPopup(quiz);
         });
});

}  // namespace
}  // namespace shell
