// No page uses them yet.
#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/base/Lists.h"
#include "shell/screen/ScreenListener.h"
#include "shell/screen/SoftMasksBufferRebuilder.h"
#include "shell/tabs/Tabs.h"

namespace shell {

// Keeps its own size equal to another object's.
class RectApplier : public Component {
 public:
  void OnStart() override;

 private:
  // The unnamed parameter lets the same method serve as the event's handler and as a plain call;
  // the size comes from applyFrom, not from the event.
  void Apply(Vec2 = {});
  Ref<Object> applyFrom = field("applyFrom");
};

// Beside a mask that comes later, or belongs to another canvas.
class SoftMaskItem : public Component {
 public:
  void OnStart() override;
  void OnDestroy() override;

 private:
  // Kept from OnStart, so that OnDestroy takes the mask off the same list it was put on.
  Ref<SoftMasksBufferRebuilder> softMasksBufferRebuilder;
};

// Marks a tab as selected while the navigator shows one of these sub-pages of a page.
class CustomTabSelector : public Component {
 public:
  void OnStart() override;

 private:
  void OnSubPageChanged(ISubPage* subPage);
  PageId currentPageId = field("currentPageId");
  std::vector<SubPageId> subPageIds = field("subPageIds");
  Ref<SubPageTab> subPageTab = field("subPageTab");
};

void RectApplier::OnStart() {
  // The event tells of later changes only, so the first size is set by hand. Between these
  // occasions a change of applyFrom is not followed.
  Apply();
  ScreenListener::ScreenResolutionChanged().Subscribe(this, &RectApplier::Apply);
}

void RectApplier::Apply(Vec2) {
  if (applyFrom) Host()->SetSize(applyFrom->Size());
}

void SoftMaskItem::OnStart() {
  // Looked up once: if there is no rebuilder at this moment, the mask is not listed, and OnDestroy
  // has nothing to undo.
  softMasksBufferRebuilder = GetController<SoftMasksBufferRebuilder>();
  if (auto* mask = Get<PictureMask>(); mask && softMasksBufferRebuilder)
    softMasksBufferRebuilder->AddSoftMaskToList(mask);
}

// Mirrors OnStart, so the rebuilder does not go on listing a mask whose object is gone.
void SoftMaskItem::OnDestroy() {
  if (auto* mask = Get<PictureMask>(); mask && softMasksBufferRebuilder)
    softMasksBufferRebuilder->RemoveSoftMaskFromList(mask);
}

// Reacts to changes alone; a sub-page already open at this point does not touch the tab.
void CustomTabSelector::OnStart() {
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->SubPageChanged.Subscribe(this, &CustomTabSelector::OnSubPageChanged);
}

void CustomTabSelector::OnSubPageChanged(ISubPage* subPage) {
  auto* navigator = GetController<IPageNavigator>();
  // On another page, or without a sub-page, the tab keeps its state instead of being deselected.
  if (!subPage || !subPageTab || !navigator || navigator->CurrentPageId() != currentPageId) return;
  bool selected = Contains(subPageIds, subPage->SubPage());
  // Calls SelectTab only when the state differs, so moving between two sub-pages of the list does
  // not select the tab twice.
  if (selected != subPageTab->IsSelected()) subPageTab->SelectTab(selected);
}

namespace {
const Component::Known<RectApplier> applier;
const Component::Known<SoftMaskItem> item;
const Component::Known<CustomTabSelector> selector;
}  // namespace

}  // namespace shell
