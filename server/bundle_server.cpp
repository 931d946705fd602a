/*
 * Serves packed bundles and their manifest from memory, over HTTP. Add and AddFolders fill the
 * archives, and Accept then takes connections one after another, each with a Request that reads
 * one question, gets its file from Find, answers and ends. It all runs in handlers on the
 * io_context given to the constructor. They use this object directly, so it has to stay alive
 * while they can still run.
 */
#include "server/bundle_server.h"

#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <filesystem>

#include "engine/crypto.h"
#include "engine/files.h"

namespace server {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace fs = std::filesystem;
namespace http = beast::http;
using boost::system::error_code;

// Listens on the loopback address, so only this machine can connect. The acceptor throws when the
// port is taken; with port 0 the system picks one, which Port() then tells.
BundleServer::BundleServer(asio::io_context& context, int port)
    : acceptor_(context, {asio::ip::address_v4::loopback(), static_cast<uint16_t>(port)}),
      pause_(context) {}

void BundleServer::Add(const std::string& name, std::string archive) {
  // Hash and size must be taken before the archive is moved away below. Adding a name again
  // replaces its bundle.
  entries_[name] = {engine::crypto::Sha256(archive), archive.size()};
  archives_[name] = std::move(archive);
  manifest_ = engine::WriteManifest(entries_);
}

void BundleServer::AddFolders(const std::string& folder) {
  std::error_code error;
  // With the error code, a folder that doesn't exist gives no bundles instead of an exception.
  for (const auto& entry : fs::recursive_directory_iterator(folder, error)) {
    if (!entry.is_directory() || entry.path().extension() != ".bundle") continue;
    // A map sorts the files by name, so the order in the archive doesn't depend on how the disk
    // lists them.
    std::map<std::string, std::string> contents;
    for (const auto& file : fs::recursive_directory_iterator(entry.path())) {
      if (!file.is_regular_file()) continue;
      contents[file.path().lexically_relative(entry.path()).generic_string()] =
          engine::files::Read(file.path()).value();
    }
    // The name is the path below the folder without its ending: "cards/faces.bundle" is offered as
    // "cards/faces".
    Add(entry.path().lexically_relative(folder).replace_extension().generic_string(),
        engine::PackBundle({contents.begin(), contents.end()}));
  }
}

// "/bundles/Desktop/dice_faces". The list of bundles has the name of the platform.
const std::string* BundleServer::Find(std::string_view path) const {
  constexpr std::string_view kFolder = "/bundles/";
  size_t start = path.find(kFolder);
  if (start == path.npos) return nullptr;
  path.remove_prefix(start + kFolder.size());
  size_t slash = path.find('/');
  if (slash == path.npos) return nullptr;
  std::string_view name = path.substr(slash + 1);
  // For "/bundles/Desktop/Desktop" both parts are equal, which asks for the manifest. Otherwise
  // the platform plays no part in the search, and the name may contain further slashes.
  if (name == path.substr(0, slash)) return &manifest_;
  auto found = archives_.find(name);
  return found == archives_.end() ? nullptr : &found->second;
}

// One question and its answer.
struct BundleServer::Request {
  explicit Request(asio::ip::tcp::socket socket) : stream(std::move(socket)) {
    // Set once, so reading the question and writing the answer share these 30 seconds.
    stream.expires_after(std::chrono::seconds(30));
  }
  beast::tcp_stream stream;
  beast::flat_buffer buffer;
  http::request<http::empty_body> question;
  http::response<http::string_body> answer;
};

void BundleServer::Accept() {
  acceptor_.async_accept([this](error_code error, asio::ip::tcp::socket socket) {
    // The acceptor was closed, perhaps because the server is going away, so nothing of it may be
    // touched here.
    if (error == asio::error::operation_aborted) return;
    if (error) {
      // As many are there as this machine allows: some have to leave first.
      pause_.expires_after(std::chrono::seconds(1));
      return pause_.async_wait([this](error_code ended) {
        if (!ended) Accept();
      });
    }
    // Waits for the next client before this one is read, so a slow one doesn't hold up the rest.
    Accept();
    // The handlers share the request, which keeps its stream and buffers alive while they are in
    // use. The empty handler after writing is there for that too; once it has run, the connection
    // closes with the request.
    auto request = std::make_shared<Request>(std::move(socket));
    http::async_read(
        request->stream, request->buffer, request->question,
        [this, request](error_code failed, size_t) {
          if (failed) return;
          const std::string* file =
              Find({request->question.target().data(), request->question.target().size()});
          request->answer.result(file ? http::status::ok : http::status::not_found);
          if (file) request->answer.body() = *file;
          request->answer.keep_alive(false);
          // Works out the content length, so it has to follow the body.
          request->answer.prepare_payload();
          http::async_write(request->stream, request->answer, [request](error_code, size_t) {});
        });
  });
}

}  // namespace server
