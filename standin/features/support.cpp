#include "engine/base/Text.h"
#include "standin/House.h"

// Who answers in the support chat: he knows a few things, and else promises to find out.
namespace standin {
namespace {

struct Topic {
  std::vector<const char*> words;
  const char *english, *russian;
};

const std::vector<Topic> topics = {
    {{"deposit", "pay in", "пополн", "депозит"},
     "Open the menu and tap \"Deposit\". Money by card is there at once; if it isn't, tell us the time and the amount.",
     "Откройте меню и нажмите «Пополнить». С карты деньги приходят сразу; если их нет, напишите нам время и сумму."},
    {{"withdraw", "pay out", "вывод", "вывести"},
     "A withdrawal takes up to a day. The list of your payments in the menu says how far it is.",
     "Вывод занимает до суток. Список ваших платежей в меню покажет, на каком он этапе."},
    {{"bonus", "spins", "бонус", "спин"},
     "Bonuses and free spins wait on the page \"Bonuses\". Each says until when it is yours.",
     "Бонусы и фриспины ждут на странице «Бонусы». У каждого написано, до какого дня он ваш."},
};

const bool support = House::Open([](House& house) {
  house.Serve("GET /support/answer", [](const Call& call) {
    const std::string question = engine::Lower(QueryValue(call.query, "question"));
    const bool isRussian = QueryValue(call.query, "language") == "ru";
    for (const Topic& topic : topics)
      for (const char* word : topic.words)
        if (question.find(word) != question.npos)
          return Reply{.body = isRussian ? topic.russian : topic.english, .type = "text/plain; charset=utf-8"};
    return Reply{.body = isRussian ? "Спасибо, мы это проверим. Если дело срочное, позвоните нам."
                                   : "Thank you, we'll look into it. If it is urgent, please call us.",
                 .type = "text/plain; charset=utf-8"};
  });
});

}  // namespace
}  // namespace standin
