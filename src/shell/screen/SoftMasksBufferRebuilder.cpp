#include "shell/screen/SoftMasksBufferRebuilder.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "shell/screen/SafeArea.h"

namespace shell {
namespace {
const Component::Known<SoftMasksBufferRebuilder> rebuilder;
}  // namespace

void SoftMasksBufferRebuilder::OnStart() {
  for (PictureMask* mask : GetAllBelow<PictureMask>(Inactive::Include)) softMasks.emplace_back(mask);
  if (auto* safeArea = Get<SafeArea>()) safeArea->Changed.Subscribe(this, &SoftMasksBufferRebuilder::Rebuild);
  MQLogger::Log(Format("SoftMasksCount = {0}", softMasks.size()));
}

// Within one frame: what a mask hides must not flash up.
void SoftMasksBufferRebuilder::Rebuild() {
  for (const auto& mask : softMasks) {
    if (!mask || !mask->IsEnabled()) continue;
    mask->SetEnabled(false);
    mask->SetEnabled(true);
  }
}

void SoftMasksBufferRebuilder::AddSoftMaskToList(PictureMask* softMask) {
  if (std::ranges::any_of(softMasks, [&](const auto& one) { return one.Get() == softMask; })) return;
  softMasks.emplace_back(softMask);
  MQLogger::Log(Format("SoftMask added. Count = {0}", softMasks.size()));
}

void SoftMasksBufferRebuilder::RemoveSoftMaskFromList(PictureMask* softMask) {
  if (std::erase_if(softMasks, [&](const auto& one) { return one.Get() == softMask; }))
    MQLogger::Log(Format("SoftMask removed. Count = {0}", softMasks.size()));
}

}  // namespace shell
