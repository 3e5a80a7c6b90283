/*
 * Plain records for news, in-app messages and quizzes, filled from JSON by their member
 * initializers. NotificationProxy reads them and keeps the lists. Times stay as the text that was
 * sent.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/data/Field.h"

namespace models {

struct News {
  // NotificationProxy drops news with the number 0 after reading.
  int id = field("id");
  std::string title = field("title"), content = field("content");
  std::string created = field("created"), startShow = field("startShow"), finishShow = field("finishShow");
};

struct InAppData {
  std::string action = field("action"), target = field("target");  // what the button does
  std::string buttonText = field("buttonText");
  bool hideButton = field("buttonHidden");
  bool closable = field("closable");
  std::string subject = field("subject"), message = field("message"), description = field("description");
  std::string image = field("image"), imageUrl = field("imageUrl");
  int ttl = field("ttl");
  std::string type = field("type"), additionalInfo = field("additionalInfo");
};

struct InApp {
  // inAppId decides whether the message is kept, as 0 drops it; templateId isn't looked at for
  // that.
  int inAppId = field("inAppId"), templateId = field("templateId");
  InAppData data = field("data");
};

struct QuizItem {
  int id = field("id");
  std::string image = field("image"), title = field("title");
};

// Has no number of its own, so the questionId for AnswerQuizQuestion can't be read from a field
// here.
struct QuizQuestion {
  std::vector<QuizItem> quizItems = field("items");
  std::vector<int> SelectedIds = field("selectedItemIds");
};

// NotificationProxy takes a quiz only when its JSON has both "id" and "questions"; the other
// fields aren't checked.
struct Quiz {
  int id = field("id");
  std::string startedAt = field("startedAt"), startTitle = field("startTitle");
  std::string startDescription = field("startDescription");
  std::string questionTitle = field("questionTitle"), questionDescription = field("questionDescription");
  std::string endTitle = field("endTitle"), endDescription = field("endDescription");
  std::vector<QuizQuestion> questions = field("questions");
  std::string image = field("image");
};

}  // namespace models
