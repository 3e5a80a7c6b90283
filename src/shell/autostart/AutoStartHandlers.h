#pragma once
#include <string>

#include "engine/base/Param.h"
#include "engine/scene/Component.h"

namespace shell {

// The base of sources that ask the client to open a page, such as a link. The page is a word of the page table, a
// game's server id, or GAME_REPLAY.
class AbstractAutoStartHandler : public Component {
 public:
  bool IsDone() const { return isDone; }  // whether it has checked if there is a page to open
  std::string PageName, Param;
  void SetDefault() { PageName = Param = ""; }
  virtual void Forget() { SetDefault(); }  // call it when the page was opened, so that a restart doesn't open it again

  Event<std::string, std::string> OpenPageDataUpdated;  // with the page and its parameter

 protected:
  void Announce();
  bool isDone = false;
};

// A notification that the player tapped.
class PushAutoStartHandler : public AbstractAutoStartHandler {
 public:
  void OnCreate() override;
  void Forget() override;

 private:
  void OnPush();
};

// A link that opened the app, or brought it back.
class URLDeviceHandler : public AbstractAutoStartHandler {
 public:
  void OnCreate() override;
  void Forget() override;

 private:
  void OnFocusChanged(bool focus);
  Routine ReadSoon();
  bool ReadLink();  // returns false if there is no link
  Routine reading;
};

// The address that the client was opened with, or that was opened while it ran.
class URLAutoStartHandler : public AbstractAutoStartHandler {
 public:
  void OnCreate() override;
  void Forget() override;
  void Read(const std::string& address);

 private:
  void OnOpenedAgain();
};

}  // namespace shell
