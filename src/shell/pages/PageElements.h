#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "shell/pages/IPage.h"

namespace shell {

// The elements of a page or sub-page: those that were active below it when it was created.
class PageElements {
 public:
  void Collect(const Component& page) {
    for (IPageElement* element : page.GetAllBelow<IPageElement>()) elements.push_back(element);
  }
  void Tell(bool isActive) const {
    for (const auto& element : std::vector(elements)) {
      if (!element) continue;
      if (isActive) element->OnActivatePage();
      else element->OnDeactivatePage();
    }
  }

 private:
  std::vector<Ref<IPageElement>> elements;
};

}  // namespace shell
