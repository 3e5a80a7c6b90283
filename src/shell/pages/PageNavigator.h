#pragma once
#include <vector>

#include "core/Manager.h"
#include "core/names/PageId.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

// Shows one page at a time and remembers the way there. Returning to a page on that way cuts it there. Pages can also
// lie on top of the current one, without a trace in the history; "back" closes the topmost.
class PageNavigator : public Manager, public IPageNavigator {
 public:
  void OnCreate() override;

  PageId CurrentPageId() const override;
  SubPageId CurrentSubPageId() const override { return currentSubPageId; }
  IPage* CurrentOverlappedPage() const override;
  bool IsLocked() const override { return isLocked; }
  IPage* CurrentPage() const { return currentPage; }
  PageId PreviousPageId() const;
  bool HasComeBack() const { return hasComeBack; }  // to a page that he had left for another, such as the cashier
  bool CanBackToSubPage() const;
  IPage* GetPage(PageId page) const;
  bool HasPage(PageId page) const { return Find(page); }

  void ReturnPreviousPage() override;
  bool TryActivateSubPage(SubPageId subPage, const Param& param = {}, bool overlap = false) override;
  bool TryActivateMainSubPage() override;
  void DeactivateSubPage() override;
  bool IsCurrentPageActive() const override { return currentPage && currentPage->IsActive(); }

  Event<PageId> ActivatingPage;

 private:
  void ActivatePage(PageId page, const Param& param, bool overlap) override;
  void ActivatePageWithoutHistory(PageId page, const Param& param) override;
  IPage* Find(PageId page) const;
  bool CutHistory(PageId page, bool push);  // false: he hadn't been there
  void CloseOverlapped();
  void ChangePage(IPage* target, const Param& param, bool remembers);  // the page that is left, for the way back
  bool StepBack() const;
  void ReturnTo(PageId page);
  bool ShowSubPage(SubPageId subPage, const Param& param, bool overlap);
  void SetSubPage(ISubPage* subPage);
  Routine CoUnlock(PageId page);

  PageId defaultPage = field("defaultPage", PageId::GameSelector);
  Ref<Object> pageContainer = field("pageContainer");
  std::vector<std::pair<PageId, Ref<IPage>>> pageById;
  Ref<IPage> currentPage, previousPage;
  std::vector<Ref<IPage>> overlapped;        // the topmost last
  std::vector<Ref<IPage>> pagesMap;          // the way here, oldest first
  Ref<ISubPage> currentSubPage, topSubPage;  // of the current page, of one on top
  SubPageId currentSubPageId{};
  bool isLocked = false, hasComeBack = false;
  int changes = 0;  // so far
};

}  // namespace shell
