#pragma once
#include <optional>
#include <vector>

#include "online/platform/aws_services.h"

namespace backend {
struct BlobDescription {
  FreeText Path;
  int ID = 0;
  FIELDS(Path, ID)
};

// Places on the server for larger things of the account, by their type. Each of these fails at once if nobody
// is logged in.
class BlobService {
 public:
  using Blobs = std::vector<BlobDescription>;
  explicit BlobService(TrivaneManager& manager) : m_manager(manager) {}

  online::AsyncOperation<BlobDescription> GetNewBlob(const std::string& type, const CognitoAuthDetails&);
  online::AsyncOperation<Blobs> GetBlobs(const std::string& type = {});  // of all types
  // All of the type, or just these, which may be none; but never those.
  online::AsyncOperation<> DeleteBlobs(const std::string& type,
                                       const std::optional<std::vector<int>>& specificIds = {},
                                       const std::vector<int>& excludedIds = {});

 private:
  TrivaneManager& m_manager;
};
}  // namespace backend
