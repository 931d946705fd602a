#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <map>
#include <string>

#include "engine/bundle_archive.h"

namespace server {

// Offers bundles to clients, over HTTP.
class BundleServer {
 public:
  BundleServer(boost::asio::io_context& context, int port);

  int Port() const { return acceptor_.local_endpoint().port(); }
  void Add(const std::string& name, std::string archive);
  // Every folder below that ends in ".bundle".
  void AddFolders(const std::string& folder);
  void Start() { Accept(); }

 private:
  struct Request;

  void Accept();
  // None when there is no such file.
  const std::string* Find(std::string_view path) const;

  boost::asio::ip::tcp::acceptor acceptor_;
  boost::asio::steady_timer pause_;
  std::map<std::string, std::string, std::less<>> archives_;
  engine::BundleManifest entries_;
  std::string manifest_;
};

}  // namespace server
