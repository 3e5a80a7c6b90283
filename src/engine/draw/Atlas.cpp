/*
 * Hands out rectangles on shared textures and takes them back. `Take` finds or makes room, `Add`
 * also writes the picture, and `Gather` moves a picture from a page at most half taken to an
 * earlier one. When the last owner lets go of a `Spot`, its rectangle only goes on the `released`
 * list; `Sweep` makes the space usable again, so that triangles already collected can still show
 * it. Earlier pages are tried first, which lets later ones run empty and be dropped.
 */
#include "engine/draw/Atlas.h"

#include <bit>

namespace engine {
namespace {

// The software renderer builds each of its programs anew for textures whose width or height is a power of two, which
// takes longer than a frame: there none has such a side. This is the edge that it takes.
int EdgeOf(int width, int height) {
  // When drawing in software, 256 by 100 gets an edge of 1, which makes 258 by 102; 2 by 2 needs
  // 2, since 4 is a power again.
  auto isPower = [](int side) { return std::has_single_bit(static_cast<unsigned>(side)); };
  int edge = 0;
  while (Device::Instance().blueFirst && (isPower(width + 2 * edge) || isPower(height + 2 * edge))) ++edge;
  return edge;
}

}  // namespace

Atlas& Atlas::Instance() {
  static Atlas* atlas = new Atlas();  // outlives every picture
  return *atlas;
}

Atlas::Spot::~Spot() {
  // The height isn't noted: `GiveBack` takes it from the row. A texture of its own passes through
  // here too and is simply let go at the next `Sweep`.
  if (texture) Atlas::Instance().released.push_back({std::move(texture), x - margin, y - margin, width + 2 * margin});
}

Atlas::Page& Atlas::AddPage(For purpose) {
  const int height = Device::Instance().blueFirst ? largest + 4 : side;
  Page& page = pages.emplace_back();
  page.purpose = purpose;
  page.texture = std::make_shared<Texture>(side + 2 * EdgeOf(side, height), height);
  // The rows begin below this white patch, at y = 4, so no picture overwrites it. `White` points
  // to its middle.
  page.texture->Write(0, 0, Bitmap(4, 4, {1, 1, 1, 1}));
  page.rows.push_back({4, height - 4, {{0, side}}});
  return page;
}

GLuint Atlas::AnyPage() { return (pages.empty() ? AddPage() : pages.front()).texture->id; }

Vec2 Atlas::White(GLuint texture) const {
  for (const Page& page : pages)
    if (page.texture->id == texture) return Vec2{2, 2} / Vec2(page.texture->width, page.texture->height);
  return {-1, -1};
}

Atlas::SpotPtr Atlas::Take(int width, int height, For purpose) {
  auto spot = std::make_shared<Spot>();
  // An empty picture gets a spot without a texture, so callers must check for one, as `Add` does.
  if (width <= 0 || height <= 0) return spot;
  const int margin = purpose == For::Pictures;
  spot->width = width;
  spot->height = height;
  spot->margin = margin;
  if (width + 2 * margin > largest || height + 2 * margin > largest) {
    spot->margin = spot->x = spot->y = EdgeOf(width, height);
    spot->texture = std::make_shared<Texture>(width + 2 * spot->margin, height + 2 * spot->margin);
    return spot;
  }
  for (Page& page : pages)
    if (page.purpose == purpose && TakeFrom(page, *spot)) return spot;
  TakeFrom(AddPage(purpose), *spot);
  return spot;
}

Atlas::SpotPtr Atlas::Gather(const Spot& from) {
  auto page = std::ranges::find(pages, from.texture, &Page::texture);
  // A spot with a texture of its own is on no page and stays where it is.
  if (page == pages.end() || page->taken > from.texture->width * from.texture->height / 2) return nullptr;
  auto spot = std::make_shared<Spot>();
  spot->width = from.width;
  spot->height = from.height;
  spot->margin = from.margin;
  // Only pages before its own are tried, so pictures never wander back and forth. Where `TakeFrom`
  // succeeds, the place is already taken for the new spot.
  auto takes = [&](Page& fuller) { return fuller.purpose == For::Pictures && TakeFrom(fuller, *spot); };
  if (std::none_of(pages.begin(), page, takes)) return nullptr;
  const int margin = spot->margin;
  GLuint buffer = MakeBuffer(*from.texture);
  glBindTexture(GL_TEXTURE_2D, spot->texture->id);
  glCopyTexSubImage2D(GL_TEXTURE_2D, 0, spot->x - margin, spot->y - margin, from.x - margin, from.y - margin,
                      spot->width + 2 * margin, spot->height + 2 * margin);
  glDeleteFramebuffers(1, &buffer);
  Texture::TellWritten(spot->texture->id);
  return spot;
}

bool Atlas::TakeFrom(Page& page, Spot& spot) {
  // Rows come in steps, so that things of about one height share them. The lowest row that fits is the best.
  int wide = spot.width + 2 * spot.margin, high = spot.height + 2 * spot.margin;
  // 20 pixels become a row of 24, 70 become one of 96.
  int step = high <= 64 ? 8 : 32, height = (high + step - 1) / step * step;
  Row* best = nullptr;
  std::map<int, int>::iterator place;
  for (Row& row : page.rows) {
    // Rows in use may be at most one step too high: 20 pixels go into one of 24 or 32. An empty
    // row may have any height, as it is cut below.
    if (row.height < high || (!row.IsEmpty() && row.height > height + step) || (best && row.height >= best->height))
      continue;
    auto open = std::find_if(row.open.begin(), row.open.end(), [&](auto& stretch) { return stretch.second >= wide; });
    if (open != row.open.end()) {
      best = &row;
      place = open;
    }
  }
  if (!best) return false;
  if (best->IsEmpty() && best->height > height) {  // cut a row off and leave the rest for others
    // The insertion can move the rows in memory, so `best` and `place` are found anew by number.
    auto index = best - page.rows.data();
    Row rest{best->y + height, best->height - height, {{0, side}}};
    best->height = height;
    page.rows.insert(page.rows.begin() + index + 1, std::move(rest));
    best = &page.rows[index];
    place = best->open.begin();
  }
  spot.texture = page.texture;
  spot.x = place->first + spot.margin;
  spot.y = best->y + spot.margin;
  // Counts the height of the row, not of the picture, because `GiveBack` subtracts the same
  // product. A row's height changes only while it is empty.
  page.taken += wide * best->height;
  int start = place->first, left = place->second - wide;
  best->open.erase(place);
  if (left > 0) best->open[start + wide] = left;
  return true;
}

void Atlas::Sweep() {
  for (const Free& free : released) GiveBack(free);
  released.clear();
  // `GiveBack` joins empty rows, so a page without pictures has just one. Going backwards, an
  // erased page doesn't shift those still to be looked at.
  for (size_t i = pages.size(); i-- > 1;)  // the first stays for plain colours
    if (pages[i].rows.size() == 1 && pages[i].rows.front().IsEmpty())
      pages.erase(pages.begin() + static_cast<std::ptrdiff_t>(i));
}

void Atlas::GiveBack(const Free& free) {
  auto page = std::find_if(pages.begin(), pages.end(), [&](const Page& p) { return p.texture == free.texture; });
  if (page == pages.end()) return;
  auto& rows = page->rows;
  auto row = std::find_if(rows.begin(), rows.end(), [&](const Row& r) { return r.y == free.y; });
  page->taken -= free.width * row->height;
  // Joins the stretch with its free neighbours. With 0 to 100 and 150 to 2048 free, giving back
  // 100 to 150 leaves one stretch of 2048, and `IsEmpty` holds again.
  auto here = row->open.emplace(free.x, free.width).first;
  if (auto next = std::next(here); next != row->open.end() && here->first + here->second == next->first) {
    here->second += next->second;
    row->open.erase(next);
  }
  if (here != row->open.begin())
    if (auto last = std::prev(here); last->first + last->second == here->first) {
      last->second += here->second;
      row->open.erase(here);
    }
  // Empty rows that touch become one.
  if (!row->IsEmpty()) return;
  // The row below goes first: erasing it leaves `row` valid for the second step.
  if (auto next = std::next(row); next != rows.end() && next->IsEmpty()) {
    row->height += next->height;
    rows.erase(next);
  }
  if (row != rows.begin())
    if (auto last = std::prev(row); last->IsEmpty()) {
      last->height += row->height;
      rows.erase(row);
    }
}

Atlas::SpotPtr Atlas::Add(const Bitmap& bitmap, bool isPremultiplied) {
  SpotPtr spot = Take(bitmap.width, bitmap.height);
  if (spot->texture) spot->texture->Write(spot->x, spot->y, bitmap, isPremultiplied, spot->margin);
  return spot;
}

}  // namespace engine
