#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>

#include "engine/phone/answer.h"
#include "engine/worker.h"
#include "foundation/local_cipher.h"
#include "wire/social/lobby_chat.h"

namespace game {

using namespace engine;

// The phone's own copy of the lobby chats: an encrypted file for each player, so that nobody reads
// the lines of somebody else who plays on the same phone. Reads and writes happen in the background
// and in their order; of several writes that wait, only the last one is done.
class LobbyChatFile {
 public:
  using Lines = wire::List<wire::LobbyChatMessage>;

  LobbyChatFile(Worker& worker, std::shared_ptr<const LocalCipher> cipher)
      : worker_(worker), cipher_(std::move(cipher)) {}

  // No lines when there is no such file, or when it can't be read.
  void Read(const std::string& fbid, Answer<Lines> lines);
  void Write(const std::string& fbid, const Lines& lines);
  // When everything so far is on its way to the disk no longer. False when something got lost.
  void AfterWriting(Answer<bool> isSafe);

 private:
  struct Waiting {
    std::mutex lock;
    std::map<std::string, Lines> lines;  // by file
    bool hasFailed = false;
  };

  Worker& worker_;
  const std::shared_ptr<const LocalCipher> cipher_;
  const std::shared_ptr<Waiting> waiting_ = std::make_shared<Waiting>();
};

}  // namespace game
