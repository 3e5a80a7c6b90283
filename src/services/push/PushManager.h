#pragma once
#include <map>
#include <string>

#include "core/Manager.h"
#include "core/phone/PushMessage.h"
#include "engine/base/Param.h"

namespace services {

// A data push: the client shows or applies it itself.
struct DataPush {
  std::string id;
  std::map<std::string, std::string> data;
};

// Tells the pushes apart. A notification asks to open something, and only when the player tapped it; what it asks for
// stands here until the next one. The others are handed on.
class PushManager : public Manager {
 public:
  // Of the last notification; what it doesn't say is empty.
  std::string Action;  // "SHORT_LINK": a payment page, see RedirectManager
  std::string Target;  // a page or a game
  std::string Param;   // Base64

  void Forget() { Take({}); }  // its page was opened, or its player left

  Event<> PushDataReceived;
  Event<const DataPush&> DataPushReceived;

  void OnCreate() override;
  void OnStart() override;

 private:
  void OnMessageReceived(const PushMessage& message);
  void TakeNotification(const PushMessage& message);
  void OnNativeMessageReceived(std::string text);
  void OnFocusChanged(bool focus);
  void OnPlayerChanged();
  void CheckTappedNotification();
  void PassOn(const DataPush& push);
  void Take(const std::map<std::string, std::string>& data);
  Routine ReportOpened(std::string id);

  double timeBeforeGoingBack = 0;  // when the player came back
};

}  // namespace services
