#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/inbox/InboxController.h"
#include "shell/lists/PagedList.h"
#include "shell/menu/MenuRowRule.h"
#include "shell/pages/DefaultPage.h"
#include "shell/pages/DefaultSubPage.h"

namespace features::inbox {

// A message in the list. "unread": a dot; "border": for the highest status; "read": a group that pales.
class InboxItemUI : public Component {
 public:
  void OnCreate() override;
  void Show(const InboxItemData& message);

 private:
  void OnClick();
  Ref<Text> title = field("title"), text = field("text"), date = field("date");
  Ref<Image> icon = field("icon");
  Ref<Object> unread = field("unread"), pin = field("pin"), border = field("border");
  Ref<CanvasGroup> read = field("read");
  int id = 0;
};

std::string DateOf(const std::string& moment);       // "05.03.2024", local
std::string PictureOf(const std::string& category);  // of a message

// The list of messages: more come while the player scrolls.
class InboxMainSubPage : public DefaultSubPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Open(int id);
  void ReadAll();
  void MarkAsRead(int id);
  void Remove(int id);               // the casino no longer has it
  void Renew() { isFresh = false; }  // the next showing begins from the first page
  void Forget();

 private:
  void Ask(const PagedList<InboxItemData>::Page& page);
  void ShowReadAll();
  Ref<RecycledList> list = field("list");
  Ref<Object> readAll = field("readAll");
  PagedList<InboxItemData> messages;
  Question asking{this};  // a late page of an earlier visit must not move `nextIndex`
  int nextIndex = 0;
  bool isFresh = false;
};

// Every visit begins with the newest messages.
class InboxPage : public DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;

 private:
  Ref<InboxMainSubPage> main = field("main");
};

// The casino can take the inbox out of the menu.
class InboxMenuRule : public MenuRowRule {
 public:
  bool IsOffered() const override { return InboxController::Config().enable; }
};

// How many messages wait, beside the word in the menu.
class InboxMenuIcon : public Component {
 public:
  void OnStart() override;

 private:
  void Show(int count);
  Ref<Text> text = field("text");
  Ref<CanvasGroup> group = field("group");
};

}  // namespace features::inbox
