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

// Manages large files of the account in the cloud, grouped by type. Nothing in the game uses this yet.
class BlobService {
 public:
  using Blobs = std::vector<BlobDescription>;
  explicit BlobService(TrivaneManager& manager) : m_manager(manager) {}

  online::AsyncOperation<BlobDescription> GetNewBlob(const std::string& type, const CognitoAuthDetails&);
  online::AsyncOperation<Blobs> GetBlobs(const std::string& type = {});  // an empty type: all files
  // Deletes all files of this type; if `specificIds` is set, only those. Never deletes `excludedIds`.
  online::AsyncOperation<> DeleteBlobs(const std::string& type,
                                       const std::optional<std::vector<int>>& specificIds = {},
                                       const std::vector<int>& excludedIds = {});

 private:
  TrivaneManager& m_manager;
};
}  // namespace backend
