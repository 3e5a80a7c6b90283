#include "slots/kit/round/LineOutput.h"

namespace slots {

LineOutput::LineOutput() {
  if (WindowCr.empty()) WindowCr = raw("reel_set").Text();  // as some games call it
  Json texts = raw("windowmisc"), special = raw("special");
  for (const Json& text : texts.Items()) WindowMisc.push_back((text.IsArray() ? text[0] : text).Text());
  if (special.IsObject()) Specials.push_back(ReadValue<LineSpecial>(special));
  for (const Json& one : special.Items()) Specials.push_back(ReadValue<LineSpecial>(one));
  for (const LineSpecial& one : Specials) {
    if (one.FsWin > 0 ? !AwardsFreeSpins() : !Special && one.RespinWin == 0) Special = one;
  }
}

}  // namespace slots
