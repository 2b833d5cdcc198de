#pragma once
#include "engine/fields/fields.h"
#include "online/async_operation.h"

namespace backend {
class TrivaneManager;

// Credentials with which an account may use the cloud's file store.
struct CognitoAuthDetails {
  FreeText IdentityID, Token, RoleARN;
  FIELDS(IdentityID, RoleARN)  // what logs may show: the token is secret
};

class AWSServicesService {
 public:
  explicit AWSServicesService(TrivaneManager& manager) : m_manager(manager) {}
  online::AsyncOperation<CognitoAuthDetails> LoginToCognito();  // fails if nobody is logged in

 private:
  TrivaneManager& m_manager;
};
}  // namespace backend
