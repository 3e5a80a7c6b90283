#include "shell/pages/RemovingUnnecessaryResources.h"

#include "core/ControllersManager.h"
#include "core/GameNameMapping.h"
#include "core/names/PageId.h"

namespace shell {
namespace {

const Component::Known<RemovingUnnecessaryResources> known;

}  // namespace

void RemovingUnnecessaryResources::OnStart() {
  if (auto* pages = GetController<IPageNavigator>())
    pages->PageChanged.Subscribe(this, &RemovingUnnecessaryResources::OnPageChanged);
}

void RemovingUnnecessaryResources::OnPageChanged(IPage* page) {
  PageId id = page ? page->PageIdentifier() : PageId::None;
  bool isMine = id != PageId::None && GameNameMapping::GetName(GameNameMapping::GetGameNameByIdPageId(id)) == gameName;
  if (!isMine) Host()->Destroy();
}

}  // namespace shell
