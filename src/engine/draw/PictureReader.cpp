#include "engine/draw/PictureReader.h"

namespace engine {

PictureReader& PictureReader::Get() {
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

std::future<PictureReader::Result> PictureReader::Read(std::filesystem::path file) {
  std::packaged_task<Result()> task([file = std::move(file)] { return ReadNow(file); });
  auto result = task.get_future();
  {
    std::lock_guard held(lock);
    tasks.push_back(std::move(task));
  }
  more.notify_one();
  return result;
}

PictureReader::Result PictureReader::ReadNow(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  std::string bytes(std::istreambuf_iterator<char>(stream), {});
  Result result;
  result.bitmap = Bitmap::Decode(bytes, &result.error);
  return result;
}

}  // namespace engine
