#include "engine/draw/PictureReader.h"

#include "engine/draw/Gl.h"

namespace engine {

PictureReader& PictureReader::Instance() {
  static PictureReader* reader = new PictureReader();  // its threads run until the process ends
  return *reader;
}

PictureReader::PictureReader() {
  unsigned threads = std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u);
  for (unsigned i = 0; i < threads; i++) std::thread([this] { Work(); }).detach();
}

void PictureReader::Work() {
  while (true) {
    std::unique_lock held(lock);
    more.wait(held, [&] { return !tasks.empty(); });
    auto task = std::move(tasks.front());
    tasks.pop_front();
    held.unlock();
    task();
  }
}

std::future<PictureReader::Result> PictureReader::Read(std::filesystem::path file, Begun begun, bool halved) {
  return Add(std::packaged_task<Result()>([=] { return begun->exchange(true) ? Result{} : ReadNow(file, halved); }));
}

std::future<PictureReader::Result> PictureReader::Read(std::string bytes, int largestSide) {
  return Add(std::packaged_task<Result()>([=, bytes = std::move(bytes)] { return ReadNow(bytes, largestSide); }));
}

std::future<PictureReader::Result> PictureReader::Add(std::packaged_task<Result()> task) {
  auto result = task.get_future();
  {
    std::lock_guard held(lock);
    tasks.push_back(std::move(task));
  }
  more.notify_one();
  return result;
}

PictureReader::Result PictureReader::ReadNow(const std::filesystem::path& file, bool halved) {
  std::ifstream stream(file, std::ios::binary);
  std::string bytes(std::istreambuf_iterator<char>(stream), {});
  Result result;
  result.bitmap = Bitmap::Decode(bytes, &result.error);
  if (result.bitmap) Texture::Premultiply(*result.bitmap);
  if (result.bitmap && halved) result.bitmap = result.bitmap->Halved();
  return result;
}

PictureReader::Result PictureReader::ReadNow(std::string_view bytes, int largestSide) {
  Result result;
  result.bitmap = Bitmap::Decode(bytes, &result.error, 2 * largestSide);
  if (!result.bitmap) return result;
  float scale =
      static_cast<float>(largestSide) / static_cast<float>(std::max(result.bitmap->width, result.bitmap->height));
  auto scaled = [&](int side) { return std::max(1, static_cast<int>(std::lround(static_cast<float>(side) * scale))); };
  if (scale < 1) result.bitmap = result.bitmap->Resampled(scaled(result.bitmap->width), scaled(result.bitmap->height));
  return result;
}

}  // namespace engine
