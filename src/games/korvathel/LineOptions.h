#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "shell/debug/DebugList.h"
#include "slots/kit/round/LineTable.h"
#include "slots/view/LinePlates.h"

// Options for testers. They choose how the lines of Korvathel are shown, and can show each line without a win.
namespace games::korvathel {
using namespace slots;

NAMED_ENUM(KorvathelWinLineDisplayMode, AllAtOnce = 0, SequentialTripleFrame = 1, SequentialSingleFrames = 2)
NAMED_ENUM(KorvathelWinLineOrderOverride, FromRemoteConfig = 0, ByLineNumber = 1, ByAscendingWin = 2)

class KorvathelDebugOptions : public Component, public shell::IDebugOptions {
 public:
  KorvathelWinLineDisplayMode Mode = KorvathelWinLineDisplayMode::SequentialTripleFrame;
  KorvathelWinLineOrderOverride Order = KorvathelWinLineOrderOverride::FromRemoteConfig;

  void Offer(shell::DebugList& list) override;
  // May frame only that cell of a tall symbol through which the line runs.
  void OnLineAlone(const std::vector<int>& cells);
  void HidePreview();

 private:
  void ShowPreview(int line, int frames, bool isTall);
  Routine CoCycle();
  void Frame(int cell, bool isTall, Color color);
  void Clear();

  Ref<SlotWinLines> lines = field("lines");
  Ref<LineTable> table = field("table");
  Ref<LinePlates> plates = field("plates");
  Template frame = field("frame");
  std::vector<Ref<Object>> frames;
  int previewLine = 8, previewFrames = 3;
  bool previewTallFrames = false, leftLinesVisible = true, isPreviewing = false;
};

}  // namespace games::korvathel
