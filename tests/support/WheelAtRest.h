/*
 * Finds the sector at the top by angles alone, its own plus its parent's, and reads the text
 * there.
 */
#pragma once
#include <cmath>
#include <string>

#include "engine/ui/Text.h"
#include "shell/widgets/PrizeWheel.h"

// The sector at which a wheel has stopped; -1: it stands between two.
inline int SectorAtTop(const shell::PrizeWheel& wheel) {
  for (int i = 0; i < wheel.Count(); ++i) {
    const engine::Object& sector = *wheel.Sector(i);
    // The remainder lies between -180 and 180, so a sum of 359.5 becomes -0.5 and counts as the
    // top.
    if (std::abs(std::remainder(sector.Rect().rotation + sector.Parent()->Rect().rotation, 360.0f)) < 1) return i;
  }
  return -1;
}
inline std::string TextAtTop(const shell::PrizeWheel& wheel) {
  const int sector = SectorAtTop(wheel);
  return sector < 0 ? "" : wheel.Sector(sector)->GetBelow<engine::Text>(engine::Inactive::Include)->GetText();
}
