// No page uses them yet.
#pragma once
#include <optional>
#include <string>

#include "engine/files/Content.h"
#include "shell/pages/DefaultPage.h"

namespace play {

// The base of placeholders for pages whose content is loaded later. All calls are passed on to the real page when it is
// there. If loading fails, the player is led back to the lobby, and the next visit tries again.
class PagePlaceholder : public shell::DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

 protected:
  virtual std::string ContentName() const = 0;
  std::string RootName() const;          // the template of the real page
  virtual void OnWaiting(bool waits) {}  // called with true while the player waits for the content

 private:
  void Load();
  std::optional<Param> EndWaiting();
  void OnLoaded(const Fetch& fetch);

  bool isInitOnStart = field("isInitOnStart", true);
  FetchHandle loading;
  Ref<shell::IPage> childPage;
  std::optional<Param> waiting;  // the parameter with which the page will be opened
};

// A placeholder for a page that is downloaded while the loading screen is shown.
class ProxyPage : public PagePlaceholder {
 protected:
  std::string ContentName() const override;
  void OnWaiting(bool waits) override;

 private:
  bool isShowLoader = field("isShowLoader", true);
};

// A placeholder for a page that belongs to the client, in the folder of the market.
class ResourcePageLoader : public PagePlaceholder {
 protected:
  std::string ContentName() const override;
};

}  // namespace play
