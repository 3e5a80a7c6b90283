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
     "Open the menu and tap \"Withdraw\": each way says how long it takes, and the history says how far your money is.",
     "Откройте меню и нажмите «Вывод средств»: у каждого способа указан срок, а история покажет, на каком этапе ваши "
     "деньги."},
    {{"bonus", "spins", "бонус", "спин"},
     "Spins and other prizes are on the page \"Promotions\", bonus money for a deposit on the page \"Deposit "
     "bonuses\".",
     "Вращения и другие призы ищите на странице «Акции», бонусы за пополнение — на странице «Бонусы»."},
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
