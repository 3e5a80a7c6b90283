#include "shell/pages/PageNavigator.h"

#include <fmt/format.h>

#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/base/Log.h"
#include "engine/ui/Settling.h"
#include "services/web/WebViewManager.h"
#include "shell/pages/IManyPages.h"
#include "shell/pages/IStepBack.h"

namespace shell {
namespace {
const Component::Known<PageNavigator> known;
constexpr double waitLockTime = 0.5;

// A page that breaks on its way out must not keep the player.
void Hide(IPage* page) {
  if (page) Guarded("hiding the page " + NameOf(page->PageIdentifier()), [&] { page->Deactivate(); });
}
}  // namespace

void PageNavigator::OnCreate() {
  if (!pageContainer) return MQLogger::LogError("PageNavigator: pageContainer is not assigned");
  for (IPage* page : pageContainer->GetAllBelow<IPage>(Inactive::Include))
    if (!Find(page->PageIdentifier())) pageById.emplace_back(page->PageIdentifier(), page);
  // Who taps twice meant the page that has gone, not what it has uncovered. The top panel stays as it is: quick taps on
  // its arrow lead back page by page.
  if (auto* settling = pageContainer->Get<Settling>())
    for (auto* change : {&PageChanged, &OverlappedPageChanged})
      change->Subscribe(settling, [settling](IPage*) { settling->Restart(); });
  currentPage = Find(defaultPage);
  if (!currentPage) return MQLogger::LogError(fmt::format("Page with id {0} not found", NameOf(defaultPage)));
  for (const auto& [id, page] : pageById) Hide(page);
  currentPage->Activate({});
  MQLogger::Log(fmt::format("PageNavigator: Page changed to {0}", NameOf(defaultPage)));
  PageChanged.Raise(currentPage);
}

// ---- where the player is

PageId PageNavigator::CurrentPageId() const { return currentPage ? currentPage->PageIdentifier() : PageId::None; }
PageId PageNavigator::PreviousPageId() const { return previousPage ? previousPage->PageIdentifier() : PageId::None; }
IPage* PageNavigator::CurrentOverlappedPage() const { return overlapped.empty() ? nullptr : overlapped.back().Get(); }
bool PageNavigator::CanBackToSubPage() const {
  return currentPage && currentSubPage && currentSubPage->BackPage() != SubPageId::None;
}

IPage* PageNavigator::Find(PageId id) const {
  for (const auto& [one, page] : pageById)
    if (one == id) return page;
  return nullptr;
}

IPage* PageNavigator::GetPage(PageId id) const {
  IPage* page = Find(id);
  if (!page) MQLogger::LogError(fmt::format("pageNavigator don`t contains {0}", NameOf(id)));
  return page;
}

// ---- pages

void PageNavigator::ActivatePage(PageId id, const Param& param, bool overlap) {
  if (!Find(id) && id != defaultPage) {  // a market may lack it: then the button leads to the lobby
    MQLogger::LogError(fmt::format("Page with id {0} not found", NameOf(id)));
    return ActivatePage(defaultPage, {}, false);
  }
  ActivatingPage.Raise(id);
  IPage* page = Find(id);
  if (!page) return MQLogger::LogError(fmt::format("Page with id {0} not found", NameOf(id)));
  if (overlap && page != currentPage) {
    std::erase(overlapped, page);
    overlapped.push_back(page);
    if (auto* component = dynamic_cast<Component*>(page)) component->Host()->SetAsLast();  // above all others
    page->Activate(param);
    return OverlappedPageChanged.Raise(page);
  }
  isLocked = true;
  CoUnlock(id);
  ChangePage(page, param, true);
}

void PageNavigator::ActivatePageWithoutHistory(PageId id, const Param& param) {
  ActivatingPage.Raise(id);
  IPage* page = Find(id);
  if (!page) return MQLogger::LogError(fmt::format("Page with id {0} not found", NameOf(id)));
  ChangePage(page, param, false);
}

bool PageNavigator::CutHistory(PageId id, bool push) {
  auto found = std::ranges::find_if(pagesMap, [&](const auto& page) { return page && page->PageIdentifier() == id; });
  const bool isKnown = found != pagesMap.end();
  if (isKnown) pagesMap.erase(found, pagesMap.end());
  else if (push && currentPage && id != CurrentPageId()) pagesMap.push_back(currentPage);
  return isKnown;
}

void PageNavigator::CloseOverlapped() {
  if (overlapped.empty()) return;
  for (const auto& page : std::exchange(overlapped, {})) Hide(page);
  OverlappedPageChanged.Raise(nullptr);
}

// A listener may open another page while this change is under way: the newer change counts, and this one ends.
void PageNavigator::ChangePage(IPage* target, const Param& param, bool remembers) {
  Ref<IPage> page = target;
  int change = ++changes;
  Hide(currentPage);
  CloseOverlapped();
  if (change != changes) return;
  hasComeBack = CutHistory(page->PageIdentifier(), remembers);
  currentSubPage = nullptr;
  currentSubPageId = SubPageId::None;
  const bool isSame = page == currentPage;
  if (!isSame) previousPage = std::exchange(currentPage, page);
  if (auto* many = dynamic_cast<IManyPages*>(page.Get())) many->Become(param);
  if (isSame) {
    CurrentPageReopened.Raise();
  } else {
    MQLogger::Log(fmt::format("PageNavigator: Page changed to {0}", NameOf(page->PageIdentifier())));
    PageChanged.Raise(page);
  }
  if (change != changes) return;
  page->Activate(param);
}

Routine PageNavigator::CoUnlock(PageId id) {
  if (id != PageId::GameSelector) co_await Seconds(waitLockTime);
  isLocked = false;
}

bool PageNavigator::StepBack() const {
  const Ref<ISubPage>& shown = overlapped.empty() ? currentSubPage : topSubPage;
  auto* steps = dynamic_cast<IStepBack*>(shown.Get());
  if (steps && shown->IsActive()) return steps->StepBack();
  steps = dynamic_cast<IStepBack*>((overlapped.empty() ? currentPage : overlapped.back()).Get());
  return steps && steps->StepBack();
}

void PageNavigator::ReturnPreviousPage() {
  if (auto* web = FindController<WebViewManager>(); web && web->Page()) return web->CloseWebView();  // it lies above
  if (StepBack()) return;
  if (!overlapped.empty()) {
    Ref<IPage> top = overlapped.back();
    overlapped.pop_back();
    Hide(top);
    return OverlappedPageChanged.Raise(CurrentOverlappedPage());
  }
  if (CanBackToSubPage()) {
    SubPageId back = currentSubPage->BackPage();
    if (ISubPage* shown = currentPage->TryActivateSubPage(back)) return SetSubPage(shown);
    MQLogger::LogWarning(
        fmt::format("Cannot activate parent page : {0} for {1}", NameOf(back), NameOf(CurrentPageId())));
  }
  const PageId page = pagesMap.empty() ? defaultPage : pagesMap.back()->PageIdentifier();
  if (page == CurrentPageId()) return MQLogger::LogError("Page map is empty");
  BeforeLeaving({page}, WhileAlive(this, [this, page] { ReturnTo(page); }));
}

void PageNavigator::ReturnTo(PageId page) { ChangePage(Find(page), {}, false); }

// ---- sub-pages

void PageNavigator::SetSubPage(ISubPage* subPage) {
  currentSubPageId = subPage->SubPage();
  currentSubPage = subPage;
  SubPageChanged.Raise(subPage);
}

bool PageNavigator::TryActivateSubPage(SubPageId id, const Param& param, bool overlap) {
  auto isShown = std::make_shared<bool>(false);  // not yet if he is asked first
  auto show = [=, this] { *isShown = ShowSubPage(id, param, overlap); };
  BeforeLeaving({CurrentPageId(), id}, WhileAlive(this, show));
  return *isShown;
}

bool PageNavigator::ShowSubPage(SubPageId id, const Param& param, bool overlap) {
  if (IPage* top = CurrentOverlappedPage(); overlap && top) {
    ISubPage* shown = top->TryActivateSubPage(id, param);
    topSubPage = shown;
    if (shown) SubPageChanged.Raise(shown);
    return shown;
  }
  MQLogger::Log("PageNavigator: TryActivateSubPage " + NameOf(id));
  ISubPage* shown = currentPage ? currentPage->TryActivateSubPage(id, param) : nullptr;
  if (shown) SetSubPage(shown);
  return shown;
}

bool PageNavigator::TryActivateMainSubPage() {
  ISubPage* shown = currentPage ? currentPage->TryActivateMainSubPage() : nullptr;
  if (shown) SetSubPage(shown);
  return shown;
}

void PageNavigator::DeactivateSubPage() {
  currentSubPageId = SubPageId::None;
  if (currentSubPage) currentSubPage->Deactivate();
  if (currentPage) currentPage->Activate({});
}

}  // namespace shell
