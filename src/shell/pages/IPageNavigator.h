#pragma once
#include "shell/pages/IPage.h"

namespace shell {

// Where the player is, and the ways to go elsewhere; found in the registry.
class IPageNavigator {
 public:
  virtual ~IPageNavigator() = default;

  virtual PageId CurrentPageId() const = 0;
  virtual SubPageId CurrentSubPageId() const = 0;
  virtual IPage* CurrentOverlappedPage() const = 0;
  PageId VisiblePageId() const;  // of the one on top, or the current one
  virtual bool IsLocked() const = 0;
  virtual void ActivatePage(PageId page, const Param& param = {}, bool overlap = false) = 0;
  virtual void ReturnPreviousPage() = 0;
  virtual bool TryActivateSubPage(SubPageId subPage, const Param& param = {}, bool overlap = false) = 0;
  virtual bool TryActivateMainSubPage() = 0;
  virtual void DeactivateSubPage() = 0;
  virtual bool IsCurrentPageActive() const = 0;

  Event<IPage*> PageChanged;
  Event<> CurrentPageReopened;           // it starts anew: none of its sub-pages is the current one now
  Event<IPage*> OnOverlappedPageChange;  // what lies on top now, or nothing
  Event<ISubPage*> SubPageChanged;
};

// Of the registered one. While there is none, nothing opens and no page shows.
void OpenPage(PageId page, const Param& param = {}, bool overlap = false);
void OpenSignIn();  // over the lobby: in place of a page that needs an account
PageId VisiblePage();
bool IsInLobby();

}  // namespace shell
