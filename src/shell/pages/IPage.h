#pragma once
#include "core/IActivatable.h"
#include "core/Names.h"
#include "engine/data/Field.h"

namespace shell {

NAMED_ENUM(TypePage, Default = 0, Header = 1)

class ISubPage : public IActivatable {
 public:
  virtual SubPageId SubPage() const = 0;
  virtual SubPageId BackPage() const = 0;  // the sub-page to which "back" leads; `None`: "back" leaves the page
  virtual bool IsMainSubPage() const = 0;
};

class IPage : public IActivatable {
 public:
  virtual PageId PageIdentifier() const = 0;
  virtual PageId ParentPage() const = 0;
  virtual TypePage Type() const = 0;
  virtual ISubPage* TryActivateSubPage(SubPageId subPage, const Param& param = {}) = 0;  // nullptr if there is none
  virtual ISubPage* TryActivateMainSubPage() = 0;
  virtual void UpdateSubpagesList() = 0;
};

// Implemented by parts of a page that need to know when the page is shown or hidden.
class IPageElement {
 public:
  virtual ~IPageElement() = default;
  virtual void OnActivatePage() = 0;
  virtual void OnDeactivatePage() = 0;
};

}  // namespace shell
