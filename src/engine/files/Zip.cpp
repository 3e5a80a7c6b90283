#include "engine/files/Zip.h"

#include <zip.h>

#include "engine/base/Log.h"

namespace engine {
namespace {

std::string ReadAll(zip_source_t* source) {
  std::string bytes;
  if (zip_source_open(source) != 0) return bytes;
  char part[65536];
  for (zip_int64_t got; (got = zip_source_read(source, part, sizeof part)) > 0;)
    bytes.append(part, static_cast<size_t>(got));
  zip_source_close(source);
  return bytes;
}

}  // namespace

std::string Zip(std::span<const ZipEntry> entries) {
  std::unique_ptr<zip_source_t, void (*)(zip_source_t*)> target(zip_source_buffer_create(nullptr, 0, 0, nullptr),
                                                                zip_source_free);
  zip_t* archive = target ? zip_open_from_source(target.get(), ZIP_TRUNCATE, nullptr) : nullptr;
  if (!archive) return {};
  zip_source_keep(target.get());  // closing the archive lets go of one hold
  bool whole = true;
  for (const ZipEntry& entry : entries) {
    zip_source_t* content = zip_source_buffer(archive, entry.bytes.data(), entry.bytes.size(), 0);
    if (zip_file_add(archive, entry.name.c_str(), content, ZIP_FL_ENC_UTF_8) >= 0) continue;
    zip_source_free(content);
    whole = false;
  }
  if (whole && zip_close(archive) == 0) return ReadAll(target.get());
  MQLogger::LogError(std::string("can't make a zip archive: ") + zip_strerror(archive));
  zip_discard(archive);
  return {};
}

}  // namespace engine
