#pragma once
#include <optional>
#include <string>

#include "engine/files/Content.h"
#include "shell/pages/DefaultPage.h"

namespace play {

// The base of pages that stand in for one whose content is loaded later: everything they are told goes on to it. What
// can't be loaded leads back to the lobby, and is tried anew the next time.
class PagePlaceholder : public shell::DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

 protected:
  virtual std::string ContentName() const = 0;
  std::string RootName() const;          // of this page's template
  virtual void OnWaiting(bool waits) {}  // an activation waits for the content, or no longer

 private:
  void Load();
  std::optional<Param> EndWaiting();
  void OnLoaded(const Fetch& fetch);

  bool isInitOnStart = field("isInitOnStart", true);
  FetchHandle loading;
  Ref<shell::IPage> childPage;
  std::optional<Param> waiting;  // the activation that waits for the content
};

// Its page is downloaded, behind the loading screen.
class ProxyPage : public PagePlaceholder {
 protected:
  std::string ContentName() const override;
  void OnWaiting(bool waits) override;

 private:
  bool isShowLoader = field("isShowLoader", true);
};

// Its page came with the client, in the folder of the market.
class ResourcePageLoader : public PagePlaceholder {
 protected:
  std::string ContentName() const override;
};

}  // namespace play
