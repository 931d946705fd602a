/*
 * Keeps each player's chats in an encrypted file, with the disk work done on the worker. Write
 * leaves the lines in a map shared with the worker and queues a job when none waits for that file;
 * the job takes whatever is the latest by then. Jobs hold the cipher and the map by shared
 * pointers, so they don't depend on this object's life.
 */
#include "social/chat/lobby_chat_file.h"

#include "engine/files.h"
#include "engine/resources.h"
#include "wire/formatter.h"
#include "wire/json.h"

namespace game {
namespace {

using Formatter = wire::Formatter<wire::Naming::Keys>;

// None for an id that is no name of a file.
std::string FileOf(const std::string& fbid) {
  // The id becomes part of a path. Load takes the empty name as no lines, and Write drops it.
  if (!resources::IsSafeName(fbid)) return "";
  return files::DataFolder() + "/download/config/" + fbid + "_lobby_chat";
}

LobbyChatFile::Lines Load(const std::string& file, const LocalCipher& cipher) {
  auto lines = LobbyChatFile::Lines::Empty();
  auto sealed = file.empty() ? std::nullopt : files::Read(file);
  auto text = sealed ? cipher.Decrypt(*sealed) : std::nullopt;
  if (!text || text->empty()) return lines;
  try {
    wire::JsonReader in(*text);
    Formatter::Read(in, lines);
  } catch (const wire::JsonError&) {
    // A list that was read halfway is not handed out.
    return LobbyChatFile::Lines::Empty();
  }
  return lines;
}

// What can be read again: a friend may write longer lines than this game lets anybody write.
void Shorten(LobbyChatFile::Lines& lines) {
  constexpr size_t kMost = wire::JsonReader::kMaxSize;
  constexpr size_t kLongestSign = 6, kAround = 200;
  size_t total = 0, kept = 0;
  for (const wire::LobbyChatMessage& line : lines) {
    // Counts for the worst case: a message of 100 bytes with a name of 10 counts as 6 * 110 + 200
    // = 860.
    total += kLongestSign * (line.message.size() + line.name.size()) + kAround;
    // Drops this line and those after it. Resizing inside the loop works because the function
    // returns at once.
    if (total > kMost) return lines.resize(kept);
    ++kept;
  }
}

bool Save(const std::string& file, LobbyChatFile::Lines lines, const LocalCipher& cipher) {
  Shorten(lines);
  wire::JsonWriter out;
  Formatter::Write(out, lines);
  auto sealed = cipher.Encrypt(out.Take());
  return sealed && files::Write(file, *sealed);
}

}  // namespace

void LobbyChatFile::Read(const std::string& fbid, Answer<Lines> lines) {
  worker_.Run([file = FileOf(fbid), cipher = cipher_, lines] { lines(Load(file, *cipher)); });
}

void LobbyChatFile::Write(const std::string& fbid, const Lines& lines) {
  std::string file = FileOf(fbid);
  if (file.empty()) return;
  {
    std::lock_guard lock(waiting_->lock);
    // An entry that was there still has its job waiting, which will find these newer lines.
    if (!waiting_->lines.insert_or_assign(file, lines).second) return;
  }
  worker_.Run([file, cipher = cipher_, waiting = waiting_] {
    std::unique_lock lock(waiting->lock);
    // Taking the entry out makes a later Write queue a new job. The lock is free during the slow
    // part, so Write needn't wait for the disk.
    auto latest = waiting->lines.extract(file);
    lock.unlock();
    bool isSaved = Save(file, std::move(latest.mapped()), *cipher);
    lock.lock();
    waiting->hasFailed = !isSaved;
  });
}

void LobbyChatFile::AfterWriting(Answer<bool> isSafe) {
  // Runs on the same worker, behind the writes that were queued before it.
  worker_.Run([waiting = waiting_, isSafe] {
    std::lock_guard lock(waiting->lock);
    isSafe(!waiting->hasFailed);
  });
}

}  // namespace game
