#pragma once
#include <vector>

#include "core/Manager.h"
#include "engine/scene/Component.h"
#include "engine/ui/Mask.h"

namespace shell {

// Has the picture masks of the main canvas drawn anew when the safe area has changed.
class SoftMasksBufferRebuilder : public Manager {
 public:
  void AddSoftMaskToList(PictureMask* softMask);
  void RemoveSoftMaskFromList(PictureMask* softMask);

  void OnStart() override;

 private:
  void Rebuild();
  std::vector<Ref<PictureMask>> softMasks;
};

}  // namespace shell
