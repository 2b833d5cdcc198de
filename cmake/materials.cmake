# Materials are compiled when the game is built and lie inside the program: #include "materials/toy.inc" gives the bytes of
# src/engine/picture/materials/toy.mat.
find_program(MATC matc REQUIRED)
file(GLOB materials CONFIGURE_DEPENDS src/engine/picture/materials/*.mat)

# Create two simpler versions of the toy material. In plain_toy, all stuffs shine alike, without grain: a switch in the material
# would take time even when it is off. clear_toy is the same for transparent things.
file(READ src/engine/picture/materials/toy.mat text)
string(REGEX REPLACE "(vertex|fragment) {" "\\1 {\n#define PLAIN" text "${text}")
string(REPLACE "place, surface, grain, relief" "place" text "${text}")
string(REPLACE "name : toy," "name : plain_toy," plain "${text}")
string(REPLACE "name : toy," "name : clear_toy,\n    blending : fade," clear "${text}")
file(CONFIGURE OUTPUT materials/plain_toy.mat CONTENT "${plain}" @ONLY)
file(CONFIGURE OUTPUT materials/clear_toy.mat CONTENT "${clear}" @ONLY)
configure_file(src/engine/picture/materials/toy.glsl materials/toy.glsl COPYONLY)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS src/engine/picture/materials/toy.mat)
list(APPEND materials ${CMAKE_BINARY_DIR}/materials/plain_toy.mat ${CMAKE_BINARY_DIR}/materials/clear_toy.mat)

set(compiled)
foreach(material ${materials})
  cmake_path(GET material STEM name)
  set(bytes ${CMAKE_BINARY_DIR}/materials/${name}.inc)
  add_custom_command(OUTPUT ${bytes} DEPENDS ${material} src/engine/picture/materials/toy.glsl
    COMMAND ${MATC} --platform desktop --api opengl --output-format header -o ${bytes} ${material} VERBATIM)
  list(APPEND compiled ${bytes})
endforeach()
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/materials)
add_custom_target(materials DEPENDS ${compiled})
add_dependencies(engine materials)
target_include_directories(engine PRIVATE ${CMAKE_BINARY_DIR})
