# How every file is compiled: warnings, relative source paths, precompiled standard headers, shared cache.

add_compile_options(-Wall -Wextra -Wno-mismatched-tags)  # allows `class` in a forward declaration of a struct

# Object files name their sources relative to the project's folder. So an error report says
# src/engine/switch.cpp:12, even if the object comes from the cache and was compiled in another worktree.
add_compile_options(-ffile-compilation-dir=. -ffile-prefix-map=${CMAKE_SOURCE_DIR}/=)
# Shorten the paths in reports of undefined behaviour, too: there is another option for them.
string(REGEX MATCHALL "/" depth ${CMAKE_SOURCE_DIR}/)
list(LENGTH depth depth)
add_compile_options(-fsanitize-undefined-strip-path-components=${depth})

# The compiler refuses a precompiled header if a system header in it has changed its date or size. Ninja does
# not notice such a change, because new headers bear the old date of their package. So all system headers are
# listed here, and when the list changes, all precompiled headers are made again.
execute_process(COMMAND find /usr/include /usr/lib/llvm-16/lib/clang -type f -printf "%p %s %T@\n" OUTPUT_VARIABLE headers)
string(SHA1 headers "${headers}")
file(CONFIGURE OUTPUT system_headers.txt CONTENT ${headers})

# precompile(NAME HEADER OPTIONS…) parses HEADER once. After use_precompiled(TARGET NAME), all files of TARGET
# begin with this header. CMake's own target_precompile_headers does the same, but with absolute paths, so
# that a second worktree would find nothing in the compiler's cache.
function(precompile name header)
  add_library(${name} OBJECT ${header})
  set_source_files_properties(${header} PROPERTIES LANGUAGE CXX OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/system_headers.txt)
  # Use no ccache here: a precompiled header from the cache would name the files of another worktree.
  set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER "")
  target_compile_options(${name} PRIVATE ${ARGN} -xc++-header -fpch-instantiate-templates)

  # Replace the .pch file only if parsing gives a new result: otherwise, all files that use it would be compiled
  # again.
  set(parsed ${CMAKE_BINARY_DIR}/${name}.pch)
  add_custom_command(OUTPUT ${parsed} DEPENDS ${name} $<TARGET_OBJECTS:${name}>
    COMMAND ${CMAKE_COMMAND} -E copy_if_different $<TARGET_OBJECTS:${name}> ${parsed} VERBATIM)
  # In place of the .pch file, ccache compares this .sum file and all headers that were parsed into the .pch
  # file.
  file(CONFIGURE OUTPUT ${parsed}.sum CONTENT "${name}\n")
  add_custom_target(${name}_parsed DEPENDS ${parsed})
endfunction()

function(use_precompiled target name)
  set(parsed ${CMAKE_BINARY_DIR}/${name}.pch)
  get_target_property(isMerged ${target} UNITY_BUILD)
  # In a merged build, set the option for the whole target: files with options of their own would not be
  # merged.
  if(isMerged)
    add_dependencies(${target} ${name}_parsed)
    target_compile_options(${target} PRIVATE "SHELL:-include-pch ${parsed}")
    return()
  endif()
  get_target_property(files ${target} SOURCES)
  set_source_files_properties(${files} PROPERTIES OBJECT_DEPENDS ${parsed} COMPILE_OPTIONS "-include-pch;${parsed}")
endfunction()

find_program(CCACHE ccache)
if(CCACHE)
  file(CONFIGURE OUTPUT ccache.conf CONTENT [[
base_dir = @CMAKE_SOURCE_DIR@
hash_dir = false
depend_mode = true
pch_external_checksum = true
sloppiness = pch_defines,time_macros
max_size = 20G
]] @ONLY)
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_CONFIGPATH=${CMAKE_BINARY_DIR}/ccache.conf ${CCACHE})
endif()
