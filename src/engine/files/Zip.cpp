/*
 * Packs entries into an archive in memory and unpacks one below a folder, both through libzip.
 * Unzip takes the entries in order: it checks the name, counts the stated size against a shared
 * limit and lets Extract stream the content to disk. The first error text ends the run, and files
 * written before it stay. Zip hands over buffers that libzip reads when the archive is closed, so
 * the entries must live until then; ReadAll then fetches the result.
 */
#include "engine/files/Zip.h"

#include <zip.h>

#include <algorithm>
#include <fstream>
#include <ios>
#include <memory>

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

constexpr zip_uint64_t mostBytes = 1 << 30;  // a small archive may hold endless zeros
const std::string cantWrite = "can't write ";

// Joining an absolute name to the folder would drop the folder. ".." is compared with whole parts
// of the path: "a/../b" is refused, "a..b" passes.
bool IsInside(const std::filesystem::path& name) {
  return !name.empty() && name.is_relative() && std::ranges::find(name, "..") == name.end();
}

// Empty when all is well. An entry may hold more than it says.
std::string Extract(zip_t* archive, const zip_stat_t& said, const std::filesystem::path& file) {
  std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> entry(zip_fopen_index(archive, said.index, 0), zip_fclose);
  if (!entry) return zip_strerror(archive);
  std::error_code error;
  std::filesystem::create_directories(file.parent_path(), error);
  std::ofstream stream(file, std::ios::binary);
  char part[65536];
  zip_int64_t got = 0;
  // Of 100000 stated bytes the first piece leaves 34464, and a longer second piece is refused
  // unwritten. So the limit that Unzip checks on stated sizes also holds for what is written.
  for (zip_uint64_t left = said.size; stream && (got = zip_fread(entry.get(), part, sizeof part)) > 0;) {
    if (static_cast<zip_uint64_t>(got) > left) return "it holds more than it says";
    left -= static_cast<zip_uint64_t>(got);
    stream.write(part, got);
  }
  if (got < 0) return zip_file_strerror(entry.get());
  // Closing flushes the last bytes, so a full disk may show only here; the state must be asked
  // afterwards.
  stream.close();
  return stream.fail() ? cantWrite + file.string() : "";
}

}  // namespace

std::string Unzip(std::string_view bytes, const std::filesystem::path& folder, bool* isFull) {
  zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr);
  std::unique_ptr<zip_t, void (*)(zip_t*)> archive(source ? zip_open_from_source(source, ZIP_RDONLY, nullptr) : nullptr,
                                                   zip_discard);
  // Only a successful open hands the source to the archive. Otherwise it is still ours to free.
  if (!archive) {
    zip_source_free(source);
    return "it is no zip archive";
  }
  zip_uint64_t sum = 0;
  for (zip_int64_t i = 0; i < zip_get_num_entries(archive.get(), 0); ++i) {
    zip_stat_t entry;
    if (zip_stat_index(archive.get(), static_cast<zip_uint64_t>(i), 0, &entry) != 0) return "it is broken";
    std::string name = entry.name;
    // Folders come into being through the files in them, so an empty one is not made.
    if (name.ends_with('/')) continue;
    if (!IsInside(name)) return "it holds a file that leads outside: " + name;
    // Testing the single size first keeps the sum from wrapping round. Two entries of 600 MiB each
    // pass the first test, and the second fails by the sum.
    if (entry.size > mostBytes || (sum += entry.size) > mostBytes) return "it is too large";
    if (std::string error = Extract(archive.get(), entry, folder / name); !error.empty()) {
      // The beginning of the text tells a failed write from a damaged entry. The other returns
      // leave the flag as the caller set it.
      if (isFull) *isFull = error.starts_with(cantWrite);
      return error;
    }
  }
  return {};
}

std::string Zip(std::span<const ZipEntry> entries) {
  std::unique_ptr<zip_source_t, void (*)(zip_source_t*)> target(zip_source_buffer_create(nullptr, 0, 0, nullptr),
                                                                zip_source_free);
  zip_t* archive = target ? zip_open_from_source(target.get(), ZIP_TRUNCATE, nullptr) : nullptr;
  if (!archive) return {};
  zip_source_keep(target.get());  // closing the archive lets go of one hold
  bool whole = true;
  for (const ZipEntry& entry : entries) {
    zip_source_t* content = zip_source_buffer(archive, entry.bytes.data(), entry.bytes.size(), 0);
    // Once added, the content belongs to the archive; after a failure it must be freed here. A
    // name that is there already fails too, and one failure gives up the whole archive.
    if (zip_file_add(archive, entry.name.c_str(), content, ZIP_FL_ENC_UTF_8) >= 0) continue;
    zip_source_free(content);
    whole = false;
  }
  // A successful close frees the archive, a failed one leaves it to be discarded after its error
  // was read.
  if (whole && zip_close(archive) == 0) return ReadAll(target.get());
  MQLogger::LogError(std::string("can't make a zip archive: ") + zip_strerror(archive));
  zip_discard(archive);
  return {};
}

}  // namespace engine
