#include "slots/kit/round/LineOutput.h"

namespace slots {

std::vector<std::string> FirstTexts(const Json& texts) {
  std::vector<std::string> first;
  for (const Json& text : texts.Items()) first.push_back((text.IsArray() ? text[0] : text).Text());
  return first;
}

std::map<std::string, Results::Maker>& Results::All() {
  static std::map<std::string, Maker> all;
  return all;
}

const std::string& LineOutput::TextOn(int cell) const {
  static const std::string none;
  return cell >= 0 && cell < std::ssize(WindowMisc) ? WindowMisc[cell] : none;
}

LineOutput::LineOutput() {
  if (WindowCr.empty()) WindowCr = raw("reel_set").Text();  // as some games call it
  for (const char* key : {"current_win", "spin_win", "result_win"})
    if (OwnWin == 0) OwnWin = field(key);
  for (LineWin& one : LineWins) std::erase_if(one.WayPos, [](int cell) { return cell < 0; });  // a reel without one
  Json special = raw("special"), spread = raw("window_after_exp");  // where wilds have spread
  for (const Json& one : spread.Items()) Last.push_back(ReadValue<int>(one));
  Json inners = raw(Either("inners", Either("inners_per_reel", "inners_per_reels"))), config = raw("inner_config");
  if (inners.IsNumber()) Inner = ReadValue<int>(inners);
  for (const Json& one : inners.Items()) Inners.push_back(ReadValue<int>(one));
  for (const Json& isMain : config.Items())
    Inners.push_back(isMain.Int() ? Inner : ReadWhole<int>(raw("alt_inner"), -1));
  if (special.IsObject()) Specials.push_back(ReadValue<LineSpecial>(special));
  for (const Json& one : special.Items()) Specials.push_back(ReadValue<LineSpecial>(one));
  for (const LineSpecial& one : Specials) {
    if (one.FsWin > 0 ? !AwardsFreeSpins() : !Special && one.RespinWin == 0) Special = one;
  }
}

}  // namespace slots
