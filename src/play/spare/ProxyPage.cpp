/*
 * Stands in for a page until its content has arrived. Activate either passes the parameter on to
 * the real page or keeps it and starts loading; OnLoaded then builds the page and opens it with
 * the kept parameter. The derived classes decide where the content lies and what is shown during
 * the wait.
 */
#include "play/spare/ProxyPage.h"

#include "api/GamesAsyncDownloadManager.h"
#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "core/market/InfoMQContainer.h"
#include "core/names/PageId.h"
#include "engine/base/Log.h"
#include "engine/scene/Template.h"
#include "shell/loading/IGameLoader.h"
#include "shell/pages/IPageNavigator.h"

namespace play {
namespace {
const Component::Known<ProxyPage> proxy;
const Component::Known<ResourcePageLoader> resource;
}  // namespace

std::string PagePlaceholder::RootName() const {
  return CountryContainer::Instance().GetPrefabName(pageIdentifier, true);
}

void PagePlaceholder::OnStart() {
  if (isInitOnStart) Load();
}

void PagePlaceholder::Load() {
  // One request at a time, and none once the page is there, so both OnStart and Activate may call
  // this.
  if (childPage || loading) return;
  loading =
      Content::Shared().Get(ContentName() + ".json", WhileAlive(this, [this](const Fetch& fetch) { OnLoaded(fetch); }));
}

void PagePlaceholder::OnLoaded(const Fetch& fetch) {
  // Cleared before anything else, so that after a failure Load can ask again.
  loading = nullptr;
  if (fetch.status == Fetch::Status::Done) childPage = Template(ContentName()).Build<shell::IPage>(Host());
  if (childPage) {
    UpdateSubpagesList();
    // A page loaded ahead of a visit has to stay inactive until Activate is called.
    childPage->Deactivate();
    if (auto param = EndWaiting()) Activate(*param);
    return;
  }
  MQLogger::LogError("Failed to load game object with name: " + RootName());
  // If nobody waits, a failed load in advance leaves the player where he is.
  if (EndWaiting()) shell::OpenPageAnyway(PageId::GameSelector);
}

void PagePlaceholder::Activate(const Param& param) {
  if (childPage) {
    DefaultPage::Activate(param);
    return childPage->Activate(param);
  }
  // Kept before Load, so that the answer finds a parameter to open the page with.
  waiting = param;
  OnWaiting(true);
  Load();
}

std::optional<Param> PagePlaceholder::EndWaiting() {
  if (waiting) OnWaiting(false);
  return std::exchange(waiting, {});
}

void PagePlaceholder::Deactivate() {
  // Forgets the parameter, so content that arrives after the player has left is built but not
  // opened.
  EndWaiting();
  DefaultPage::Deactivate();
  if (childPage) childPage->Deactivate();
}

std::string ProxyPage::ContentName() const { return api::GamesAsyncDownloadManager::ContentName(RootName()); }

void ProxyPage::OnWaiting(bool waits) {
  auto* loader = isShowLoader ? GetController<shell::IGameLoader>() : nullptr;
  if (!loader) return;
  if (waits) loader->Activate(true);
  else loader->Deactivate();
}

std::string ResourcePageLoader::ContentName() const {
  return "ResourcePage/" + NameOf(InfoMQContainer::Instance().GetCurrentCountry()) + "/" + RootName();
}

}  // namespace play
