# Draws the icons and frames of art/icons when the game is built. All content that the build creates lies in
# the folder content/ beside the program.
file(GLOB drawings CONFIGURE_DEPENDS art/icons/*.svg art/icons/frames/*.svg)
# Icons.png also depends on the list of drawings, because a new drawing can have an older date than Icons.png.
file(CONFIGURE OUTPUT drawings.txt CONTENT "${drawings}" @ONLY)
add_custom_command(OUTPUT ${CMAKE_BINARY_DIR}/content/Icons.png ${CMAKE_BINARY_DIR}/content/Icons.txt
  DEPENDS tools/pack-icons art/icons/drawing.py content/style.txt ${CMAKE_BINARY_DIR}/drawings.txt ${drawings}
  COMMAND ${CMAKE_SOURCE_DIR}/tools/pack-icons ${CMAKE_BINARY_DIR}/content
  COMMENT "Drawing icons" VERBATIM)
add_custom_target(icons ALL DEPENDS ${CMAKE_BINARY_DIR}/content/Icons.png)
