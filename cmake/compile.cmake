# How every file is compiled: warnings, one set of paths in all worktrees, precompiled standard headers, shared cache.

add_compile_options(-Wall -Wextra -Wno-mismatched-tags)  # a forward declaration may say class or struct

# Objects name their sources from the project's folder: a report reads src/engine/switch.cpp:12 in whichever worktree the
# object was compiled first. Undefined behaviour's reports need an option of their own.
add_compile_options(-ffile-compilation-dir=. -ffile-prefix-map=${CMAKE_SOURCE_DIR}/=)
string(REGEX MATCHALL "/" depth ${CMAKE_SOURCE_DIR}/)
list(LENGTH depth depth)
add_compile_options(-fsanitize-undefined-strip-path-components=${depth})

# The compiler refuses a parsed header if one of the system's in it has another date or size since. Ninja does not notice: new
# headers bear the old date of their package. So they are listed, and with another list all are parsed anew.
execute_process(COMMAND find /usr/include /usr/lib/llvm-16/lib/clang -type f -printf "%p %s %T@\n" OUTPUT_VARIABLE headers)
string(SHA1 headers "${headers}")
file(CONFIGURE OUTPUT system_headers.txt CONTENT ${headers})

# precompile(NAME HEADER OPTIONS…): parses HEADER once; the files of a target that calls use_precompiled(TARGET NAME) start
# with it. target_precompile_headers would do the same, but its absolute paths keep a second worktree from finding anything in
# the cache.
function(precompile name header)
  add_library(${name} OBJECT ${header})
  set_source_files_properties(${header} PROPERTIES LANGUAGE CXX OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/system_headers.txt)
  set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER "")  # from the cache it would name another worktree's files
  target_compile_options(${name} PRIVATE ${ARGN} -xc++-header -fpch-instantiate-templates)

  # ccache compares the .sum in place of the parsed header, and every header in it besides. It insists on the name .pch. What
  # is parsed as before stays, and so does all that was compiled with it.
  set(parsed ${CMAKE_BINARY_DIR}/${name}.pch)
  add_custom_command(OUTPUT ${parsed} DEPENDS ${name} $<TARGET_OBJECTS:${name}>
    COMMAND ${CMAKE_COMMAND} -E copy_if_different $<TARGET_OBJECTS:${name}> ${parsed} VERBATIM)
  file(CONFIGURE OUTPUT ${parsed}.sum CONTENT "${name}\n")
  add_custom_target(${name}_parsed DEPENDS ${parsed})
endfunction()

function(use_precompiled target name)
  set(parsed ${CMAKE_BINARY_DIR}/${name}.pch)
  get_target_property(isMerged ${target} UNITY_BUILD)
  if(isMerged)  # files with options of their own would not be merged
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
