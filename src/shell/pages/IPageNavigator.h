#pragma once
#include "shell/pages/IPage.h"

namespace shell {

// Knows which page is open, and opens others.
class IPageNavigator {
 public:
  virtual ~IPageNavigator() = default;

  virtual PageId CurrentPageId() const = 0;
  virtual SubPageId CurrentSubPageId() const = 0;
  virtual IPage* CurrentOverlappedPage() const = 0;
  PageId VisiblePageId() const;  // the page on top, or the current page if nothing lies over it
  virtual bool IsLocked() const = 0;
  virtual void ActivatePage(PageId page, const Param& param = {}, bool overlap = false) = 0;
  virtual void ReturnPreviousPage() = 0;
  virtual bool TryActivateSubPage(SubPageId subPage, const Param& param = {}, bool overlap = false) = 0;
  virtual bool TryActivateMainSubPage() = 0;
  virtual void DeactivateSubPage() = 0;
  virtual bool IsCurrentPageActive() const = 0;

  Event<IPage*> PageChanged;
  Event<> CurrentPageReopened;           // raised when the current page was opened again, without a sub-page
  Event<IPage*> OnOverlappedPageChange;  // with the page on top, or nullptr
  Event<ISubPage*> SubPageChanged;
};

// Shortcuts to the registered navigator. They do nothing if there is none.
void OpenPage(PageId page, const Param& param = {}, bool overlap = false);
void OpenSignIn();  // opens the lobby with the sign-in over it, for pages that need an account
PageId VisiblePage();
bool IsInLobby();

}  // namespace shell
