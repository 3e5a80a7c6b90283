#pragma once
#include <functional>

#include "core/pages/Underway.h"
#include "shell/pages/IPage.h"

namespace shell {

// ---- The gate: each way to another page leads through one of these. They do nothing without a navigator.

// For taps. Who has something under way, such as a round or a payment (core/pages/Underway.h), is asked first; in a
// battle that he has left for the cashier, the way to the lobby leads back to its game.
void OpenPage(PageId page, const Param& param = {}, bool overlap = false);
void OpenPlace(PageId page, SubPageId subPage, const Param& param = {});  // the same for a part of a page
void OpenPageInstead(PageId page, const Param& param = {});  // the same; "back" won't lead to the page that he leaves
void OpenSignIn();  // the same: the lobby with the sign-in over it, for pages that need an account
// For what comes by itself, as late answers and errors do: the page opens only while nothing is under way.
void OpenPageWhenFree(PageId page, const Param& param = {});
// Without a question: for what can't wait, as the end of a session, and for who has just agreed to leave.
void OpenPageAnyway(PageId page, const Param& param = {}, bool overlap = false);
// For a way of several steps: asks as `OpenPage` does, and calls `go` once he may leave for there.
void BeforeLeaving(const Destination& where, std::function<void()> go);

// Knows which page is open.
class IPageNavigator {
 public:
  virtual ~IPageNavigator() = default;

  virtual PageId CurrentPageId() const = 0;
  virtual SubPageId CurrentSubPageId() const = 0;
  virtual IPage* CurrentOverlappedPage() const = 0;
  PageId VisiblePageId() const;  // the page on top, or the current page if nothing lies over it
  virtual bool IsLocked() const = 0;
  virtual void ReturnPreviousPage() = 0;  // asks as `OpenPage` does
  virtual bool TryActivateSubPage(SubPageId subPage, const Param& param = {}, bool overlap = false) = 0;
  virtual bool TryActivateMainSubPage() = 0;
  virtual void DeactivateSubPage() = 0;
  virtual bool IsCurrentPageActive() const = 0;

  Event<IPage*> PageChanged;
  Event<> CurrentPageReopened;          // raised when the current page was opened again, without a sub-page
  Event<IPage*> OverlappedPageChanged;  // with the page on top, or nullptr
  Event<ISubPage*> SubPageChanged;

 private:
  friend void OpenPageAnyway(PageId page, const Param& param, bool overlap);
  friend void OpenPageInstead(PageId page, const Param& param);
  virtual void ActivatePage(PageId page, const Param& param, bool overlap) = 0;
  virtual void ActivatePageWithoutHistory(PageId page, const Param& param) = 0;
};

PageId VisiblePage();
bool IsInLobby();
bool IsAtCashier();  // where he pays in
// A popup or a page lies over what he plays, or he is in another window: what waits for him stands still. In a battle
// everything goes on, as its clock does.
bool IsUnseen();

}  // namespace shell
