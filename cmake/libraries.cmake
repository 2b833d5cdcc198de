# The system's libraries. Each is included by only one folder of src/: SQLite by src/server/, and each of the
# others by one folder of src/engine/. Only tests/ includes GTest.
find_package(GTest REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(CURL REQUIRED)
find_package(SQLite3 REQUIRED)
set(libraries OpenSSL::Crypto CURL::libcurl SQLite::SQLite3)

find_package(filament 1.9 REQUIRED PATHS /usr/lib/x86_64-linux-gnu/cmake/filament-1.9)
find_package(SDL2 REQUIRED)
find_package(PNG REQUIRED)
list(APPEND libraries filament::filament SDL2::SDL2 PNG::PNG X11)

# For src/engine/space
target_include_directories(engine SYSTEM PRIVATE /usr/include/bullet)
list(APPEND libraries BulletDynamics BulletCollision LinearMath)

# For src/engine/sound
find_package(OpenAL REQUIRED)
list(APPEND libraries OpenAL::OpenAL sndfile)

# For src/engine/screens
find_package(Freetype REQUIRED)
find_library(HARFBUZZ harfbuzz REQUIRED)
target_include_directories(engine SYSTEM PRIVATE /usr/include/harfbuzz)
list(APPEND libraries Freetype::Freetype ${HARFBUZZ})

# For src/engine/system: libbacktrace finds the lines of source code that led to an error. Its folder also has
# headers for GCC, so search that folder last.
file(GLOB gcc /usr/lib/gcc/*/12)
target_compile_options(engine PRIVATE "SHELL:-idirafter ${gcc}/include")
list(APPEND libraries ${gcc}/libbacktrace.a)

target_link_libraries(engine PRIVATE ${libraries})
