# The system's libraries. Each is included by one folder of src/engine/ only.
find_package(GTest REQUIRED)
find_package(OpenSSL REQUIRED)
set(libraries OpenSSL::Crypto)
