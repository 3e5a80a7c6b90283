/*
 * Opens pictures by name, from bytes or from a bitmap, and brings their pixels into the atlas.
 * Find makes a Picture whose size is known and starts reading beside the frames; Load, often by
 * way of TakeIn, collects the result, keeps a coarse shape for touches and hands the bitmap to the
 * atlas. Unload undoes this, and the next use reads again. Pictures being read sit in ahead, whose
 * entries must change together with the coming futures and aheadPixels.
 */
#include <fstream>
#include <ios>
#include <set>

#include "engine/base/Log.h"
#include "engine/base/Memory.h"
#include "engine/data/Assets.h"
#include "engine/draw/OpaquePart.h"
#include "engine/draw/Painter.h"
#include "engine/draw/PictureData.h"
#include "engine/draw/PictureReader.h"

namespace engine {
namespace {

constexpr Vec2 standInSize{120, 80};

std::optional<std::filesystem::path> FindFile(std::string_view name) {
  std::string start = "pictures/" + std::string(name);
  for (const char* ending : {".png", ".webp", ".jpg"})
    if (auto file = FindAssetFile(start + ending)) return file;
  return {};
}

std::string ReadStart(const std::filesystem::path& file, size_t length) {
  std::ifstream stream(file, std::ios::binary);
  std::string bytes(length, '\0');
  stream.read(bytes.data(), static_cast<std::streamsize>(length));
  bytes.resize(static_cast<size_t>(stream.gcount()));
  return bytes;
}

// pictures/slices.json tells more about some: {"plates/panel": [left, right, top, bottom]}, or
// {"effects/coin": {"border": [...], "frames": [columns, rows]}}.
void ReadNotes(Picture::Data& data) {
  static const Json& notes = *new Json(ReadDataFile("pictures/slices.json").value_or(Json()));
  const Json& own = notes[data.name];
  const Json& border = own.IsArray() ? own : own["border"];
  auto number = [](const Json& list, int index, float fallback) {
    return static_cast<float>(list[index].Double(fallback));
  };
  data.border = {number(border, 0, 0), number(border, 1, 0), number(border, 2, 0), number(border, 3, 0)};
  // Never below 1, because Frame divides by both.
  data.columns = std::max(1, static_cast<int>(number(own["frames"], 0, 1)));
  data.rows = std::max(1, static_cast<int>(number(own["frames"], 1, 1)));
}

void BecomeStandIn(Picture::Data& data, std::string_view why) {
  MQLogger::LogWarning("Picture \"" + data.name + "\" " + std::string(why));
  data.missing = true;
  if (data.size == Vec2{}) data.size = standInSize;
}

std::map<std::string, PicturePtr, std::less<>>& Known() {
  static auto& known = *new std::map<std::string, PicturePtr, std::less<>>();
  return known;
}

// All that exist, also parts of others and what servers sent.
std::set<Picture::Data*>& All() {
  static auto& all = *new std::set<Picture::Data*>();
  return all;
}

// The smallest part of a picture (from 0 to 1) that has all pixels more opaque than `than`. It may be off by a pixel,
// since only every second one is looked at.
Area OpaqueIn(const Bitmap& bitmap, int than) {
  constexpr int step = 2;
  int left = 0, top = 0, right = bitmap.width, bottom = bitmap.height;
  auto isIn = [&](int x, int y) { return bitmap.At(x, y)[3] > than; };
  auto isRow = [&](int y) {
    for (int x = 0; x < bitmap.width; x += step)
      if (isIn(x, y)) return true;
    return false;
  };
  auto isColumn = [&](int x) {
    for (int y = top; y < bottom; y += step)
      if (isIn(x, y)) return true;
    return false;
  };
  while (top + step < bottom && !isRow(top)) top += step;
  while (top + step < bottom && !isRow(bottom - 1)) bottom -= step;
  while (left + step < right && !isColumn(left)) left += step;
  while (left + step < right && !isColumn(right - 1)) right -= step;
  const Vec2 whole{static_cast<float>(bitmap.width), static_cast<float>(bitmap.height)};
  // Bitmap rows count from the top but areas from the bottom: at a height of 100, rows 10 to 80
  // give a low edge of 0.2 and a height of 0.7.
  const Vec2 low{static_cast<float>(left), static_cast<float>(bitmap.height - bottom)};
  return {low / whole, Vec2{static_cast<float>(right - left), static_cast<float>(bottom - top)} / whole};
}

// A coarse copy of where a picture is opaque, for touches.
void KeepShape(Picture::Data& data) {
  constexpr int side = Picture::Data::shapeSide;
  data.shape.resize(side * side);
  for (int y = 0; y < side; y++)
    for (int x = 0; x < side; x++)
      data.shape[y * side + x] = data.bitmap.At((2 * x + 1) * data.bitmap.width / (2 * side),
                                                (2 * y + 1) * data.bitmap.height / (2 * side))[3];
  // Half of the strongest sample is the threshold, so in a faint picture that reaches only 200,
  // what is above 100 counts.
  data.opaque = OpaqueIn(data.bitmap, std::ranges::max(data.shape) / 2);
}

// Two pixels a unit both ways make 4: 100 by 50 units are 20,000 pixels. This needs no decoding,
// but size must not change while a picture is in ahead, or aheadPixels would drift.
size_t PixelCount(const Picture::Data& data) { return static_cast<size_t>(data.size.x * data.size.y * 4); }

// What is read beside the frames and wasn't drawn yet. The last to be asked for are the likeliest to show next: others
// make room for them, except where somebody asks each frame whether it is there.
using Clock = std::chrono::steady_clock;
constexpr size_t readAheadBudget = 12 << 20;  // pixels
constexpr auto readAheadTime = std::chrono::seconds(5), timeout = std::chrono::seconds(1);
// A reading that nobody has collected. IsReady sets asked, so a picture counts as awaited only
// while somebody asks for it at least once a second.
struct Ahead {
  Picture::Data* data;
  Clock::time_point since, asked{};
  bool IsAwaited() const { return Clock::now() - asked < timeout; }
};
std::deque<Ahead> ahead;
size_t aheadPixels = 0;

// Pictures have two pixels for a canvas unit. Where the screen has one, a whole background would take four times the
// memory that it shows; what is small, or a sheet whose frames may grow, stays as it is.
bool isCoarse = false;
bool IsHalved(const Picture::Data& data) {
  constexpr float large = 512;  // canvas units
  return isCoarse && !data.source.bytes && data.columns * data.rows == 1 && std::max(data.size.x, data.size.y) > large;
}

// Gives nothing when it hadn't begun: then it never will.
std::future<PictureReader::Result> TakeComing(Picture::Data& data) {
  if (!data.coming.valid()) return {};
  std::erase_if(ahead, [&](const Ahead& one) { return one.data == &data; });
  aheadPixels -= PixelCount(data);
  auto coming = std::move(data.coming);
  // Whoever sets begun first decides. If it was false, no reader has started, and the caller must
  // read for itself. The future has left coming in both cases, so IsReady can begin a new reading
  // later.
  return data.begun->exchange(true) ? std::move(coming) : std::future<PictureReader::Result>();
}

void BeginReading(Picture::Data& data) {
  data.begun = std::make_shared<std::atomic<bool>>(false);
  data.coming = PictureReader::Instance().Read(data.source, data.begun, IsHalved(data));
  ahead.push_back({&data, Clock::now()});
  aheadPixels += PixelCount(data);
  // Drops the oldest first, but neither this picture nor one that is awaited. When only such are
  // left, the total stays above the budget.
  while (aheadPixels > readAheadBudget) {
    auto other = std::ranges::find_if(ahead, [&](const Ahead& one) { return one.data != &data && !one.IsAwaited(); });
    if (other == ahead.end()) return;
    TakeComing(*other->data);
  }
}

// The pixels, from wherever they come. False when the picture turns out to be broken.
bool Decode(Picture::Data& data) {
  if (data.bitmap.IsEmpty()) {
    auto coming = TakeComing(data);
    auto result = coming.valid() ? coming.get() : PictureReader::ReadNow(data.source, IsHalved(data));
    if (!result.bitmap) {
      BecomeStandIn(data, "is broken: " + result.error);
      return false;
    }
    data.bitmap = std::move(*result.bitmap);
    data.premultiplied = true;
  }
  if (data.shape.empty()) KeepShape(data);
  return true;
}

PicturePtr Make(std::unique_ptr<Picture::Data> data) { return std::make_shared<const Picture>(std::move(data)); }

PicturePtr Open(std::string_view name) {
  auto data = std::make_unique<Picture::Data>();
  data->name = name;
  auto file = FindFile(name);
  if (!file) {
    BecomeStandIn(*data, "is missing");
    return Make(std::move(data));
  }
  data->source.file = *file;
  // Has to come before BeginReading, since IsHalved looks at columns and rows; the size must be
  // there too, for PixelCount.
  ReadNotes(*data);
  auto size = Bitmap::SizeOf(ReadStart(*file, 64));
  if (!size) size = Bitmap::SizeOf(ReadStart(*file, 1 << 20));  // a JPEG says it later
  if (size) {
    data->size = *size * 0.5f;
    BeginReading(*data);
  } else {
    BecomeStandIn(*data, "is broken");
  }
  return Make(std::move(data));
}

}  // namespace

// The picture's top has the smaller y on the page, so low, its lower left corner, gets the larger
// one. A spot of 20 by 10 at (100, 50) on a page of 1000 by 1000 gives low (0.1, 0.06) and high
// (0.12, 0.05).
TextureRegion RegionOf(const Atlas::Spot& spot) {
  Vec2 page{static_cast<float>(spot.texture->width), static_cast<float>(spot.texture->height)};
  auto at = [&](int x, int y) { return Vec2{static_cast<float>(x), static_cast<float>(y)} / page; };
  return {spot.texture->id, at(spot.x, spot.y + spot.height), at(spot.x + spot.width, spot.y)};
}

Picture::Picture(std::unique_ptr<Data> own) : data(std::move(own)) { All().insert(data.get()); }
// Both ahead and All hold bare pointers, so they must forget the data before it goes.
Picture::~Picture() {
  TakeComing(*data);
  All().erase(data.get());
}

PicturePtr Picture::Find(std::string_view name) {
  auto found = Known().find(name);
  if (found == Known().end()) found = Known().emplace(std::string(name), Open(name)).first;
  // Its file was taken away, or hadn't come yet, and may be there by now.
  else if (found->second->IsMissing() && Exists(name)) found->second = Open(name);
  return found->second;
}

bool Picture::Exists(std::string_view name) { return FindFile(name).has_value(); }

PicturePtr Picture::FromBytes(std::string name, std::string bytes, std::optional<Bitmap> read) {
  auto data = std::make_unique<Data>();
  data->name = std::move(name);
  data->source.bytes = std::make_shared<const std::string>(std::move(bytes));
  data->premultiplied = true;
  PictureReader::Result result{std::move(read), {}};
  if (!result.bitmap) result = PictureReader::ReadNow(data->source);
  if (result.bitmap) {
    data->size = Vec2{static_cast<float>(result.bitmap->width), static_cast<float>(result.bitmap->height)} * 0.5f;
    data->bitmap = std::move(*result.bitmap);
  } else {
    BecomeStandIn(*data, "is broken: " + result.error);
  }
  return Make(std::move(data));
}

// There is no source to read again, so Unload leaves the pixels of such a picture alone.
PicturePtr Picture::FromBitmap(std::string name, Bitmap bitmap, float unitsPerPixel) {
  auto data = std::make_unique<Data>();
  data->name = std::move(name);
  data->size = Vec2{static_cast<float>(bitmap.width), static_cast<float>(bitmap.height)} * unitsPerPixel;
  data->bitmap = std::move(bitmap);
  if (data->bitmap.IsEmpty()) BecomeStandIn(*data, "is empty");
  return Make(std::move(data));
}

const std::string& Picture::Name() const { return data->name; }
Vec2 Picture::Size() const { return data->size; }
Insets Picture::Border() const { return data->border; }
bool Picture::IsMissing() const { return data->missing; }
int Picture::FrameCount() const { return data->columns * data->rows; }

PicturePtr Picture::Part(Area part) const {
  auto piece = std::make_unique<Data>();
  piece->name = data->name;
  piece->size = part.size;
  piece->missing = data->missing;
  piece->whole = shared_from_this();
  piece->part = part;
  return Make(std::move(piece));
}

PicturePtr Picture::Frame(int index) const {
  int count = FrameCount();
  if (count == 1) return shared_from_this();
  if (data->frames.empty()) {
    Vec2 size{data->size.x / data->columns, data->size.y / data->rows};
    for (int i = 0; i < count; i++) {
      // Frames run row by row from the top left, while y grows upwards: with 4 columns and 2 rows,
      // frame 5 is in column 1 of the lower row, at y = 0.
      Vec2 place{static_cast<float>(i % data->columns), static_cast<float>(data->rows - 1 - i / data->columns)};
      data->frames.push_back(Part({place * size, size}));
    }
  }
  // Wraps both ways: of 8 frames, -1 gives 7 and 9 gives 1.
  return data->frames[(index % count + count) % count];
}

void Picture::Load() const {
  if (data->whole) {  // which may have left meanwhile, or moved: a part holds nothing of its own
    data->whole->Load();
    const Data& whole = *data->whole->data;
    data->missing = whole.missing;
    Vec2 low = data->part.min / whole.size, high = data->part.Max() / whole.size;
    data->region = {whole.region.texture, whole.region.At(low), whole.region.At(high)};
    data->pixels = whole.pixels * (high - low);
    return;
  }
  if (data->loaded) return;
  // Set before decoding, so that a broken picture isn't tried again on every call.
  data->loaded = true;
  if (data->missing || !Decode(*data)) return;
  data->spot = Atlas::Instance().Add(data->bitmap, data->premultiplied);
  data->pixels = {static_cast<float>(data->bitmap.width), static_cast<float>(data->bitmap.height)};
  data->region = RegionOf(*data->spot);
  data->bitmap = {};
}

bool Picture::IsReady() const {
  if (data->whole) return data->whole->IsReady();
  if (data->loaded || data->missing || !data->bitmap.IsEmpty()) return true;
  if (!data->coming.valid()) BeginReading(*data);
  // A valid coming has its entry in ahead, so the search finds it. The new time keeps BeginReading
  // and DropPreloaded from discarding what somebody waits for.
  std::ranges::find(ahead, data.get(), &Ahead::data)->asked = Clock::now();
  return data->coming.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

// Loads the picture if the frame's room allows it and takes the cost off room; false means that it
// isn't loaded yet. With onlyRead, a picture whose reading isn't finished has to wait.
bool TakeIn(const Picture& picture, size_t& room, bool onlyRead) {
  const Picture::Data& data = picture.Inside();
  if (data.whole) return TakeIn(*data.whole, room, onlyRead);
  if (data.loaded || data.missing) return true;
  const bool isRead = !data.bitmap.IsEmpty() || (data.coming.valid() && data.coming.wait_for(std::chrono::seconds(0)) ==
                                                                            std::future_status::ready);
  // What is already decoded only has to go to the atlas and counts a third: 300,000 pixels cost
  // 100,000.
  const size_t work = isRead ? PixelCount(data) / 3 : PixelCount(data);
  // A decoded picture that costs more than a whole frame's room still gets in while that room is
  // untouched; otherwise it would never show.
  if ((onlyRead && !isRead) || (work > room && !(isRead && room == roomOfFrame))) {
    // Called for its side effects: it starts the reading if need be and marks the picture as
    // awaited.
    picture.IsReady();
    return false;
  }
  const int pages = Atlas::Instance().Pages();
  picture.Load();
  room = Atlas::Instance().Pages() > pages ? 0 : room - std::min(work, room);  // a new page takes long in software
  return true;
}

// Takes a place from 0 to 1 with y upwards, so y = 0.75 lies a quarter down the shape. A missing
// or broken picture gives 1 wherever it is asked, others give 0 outside the shape. The first call
// may have to decode, which can take a while.
float Picture::AlphaAt(Vec2 place) const {
  if (data->whole) return data->whole->AlphaAt((data->part.min + data->part.size * place) / data->whole->Size());
  if (data->missing || (data->shape.empty() && !Decode(*data))) return 1;
  int x = static_cast<int>(place.x * Data::shapeSide), y = static_cast<int>((1 - place.y) * Data::shapeSide);
  if (std::min(x, y) < 0 || std::max(x, y) >= Data::shapeSide) return 0;
  return static_cast<float>(data->shape[y * Data::shapeSide + x]) / 255;
}

Area OpaquePart(const Picture& picture) { return picture.Inside().opaque; }

namespace {

void Unload(Picture::Data& data) {
  data.variants.clear();
  // Only what has a file or bytes can be read again; a picture made from a bitmap would lose its
  // only pixels.
  if (data.missing || (data.source.file.empty() && !data.source.bytes)) return;
  TakeComing(data);
  data.loaded = false;
  data.spot = nullptr;
  data.bitmap = {};
}

}  // namespace

void Picture::LetGo(std::string_view folder) {
  for (Data* data : All())
    if (data->name.starts_with(folder)) Unload(*data);
}

void Picture::SetPixelsPerUnit(float count) {
  if (std::exchange(isCoarse, count <= 1.05f) == isCoarse) return;
  for (Data* data : All()) Unload(*data);
}

void DropPreloaded() {
  // Entries stand in the order they were begun, so once the front is young enough, the rest are
  // too. An awaited front also ends the loop.
  while (!ahead.empty() && !ahead.front().IsAwaited() && Clock::now() - ahead.front().since > readAheadTime)
    TakeComing(*ahead.front().data);
}

// With seconds at 30, a picture last drawn at 70 is unloaded at 100. The Picture itself stays
// valid and loads again at its next use.
void UnloadIdlePictures(int now, int seconds) {
  bool any = false;
  for (Picture::Data* data : All())  // what is being read ahead was never drawn
    if ((data->spot || !data->variants.empty()) && now - data->lastDrawn >= seconds) {
      Unload(*data);
      any = true;
    }
  if (any) WantMemoryBack();  // whatever they belonged to has left
}

// Moves spots to other pages that Gather picks, up to a number of pixels a call. True means that
// something moved, so another call may find more. A spot of more than 300,000 pixels stays where
// it is.
bool GatherPictures() {
  constexpr int most = 300'000;  // pixels at once
  int room = most;
  auto move = [&](Atlas::SpotPtr& spot, TextureRegion& region) {
    if (!spot || spot->width * spot->height > room) return;
    auto fuller = Atlas::Instance().Gather(*spot);
    if (!fuller) return;
    room -= spot->width * spot->height;
    // RegionOf gives a low.y above high.y. A region that had them the other way round must keep it
    // so, or its picture would turn upside down.
    const bool isUpright = region.low.y < region.high.y;
    spot = fuller;
    region = RegionOf(*fuller);
    if (isUpright) std::swap(region.low.y, region.high.y);
  };
  for (Picture::Data* data : All()) {
    move(data->spot, data->region);
    for (Variant& variant : data->variants) move(variant.spot, variant.region);
  }
  return room < most;
}

}  // namespace engine
