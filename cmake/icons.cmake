# Icons are drawn when the game is built, and frames onto one sheet. What the build makes of content lies beside the program.
file(GLOB drawings CONFIGURE_DEPENDS art/icons/*.svg art/icons/frames/*.svg)
file(CONFIGURE OUTPUT drawings.txt CONTENT "${drawings}" @ONLY)  # a new drawing may be older than the sheet
add_custom_command(OUTPUT ${CMAKE_BINARY_DIR}/content/Icons.png ${CMAKE_BINARY_DIR}/content/Icons.txt
  DEPENDS tools/pack-icons art/icons/drawing.py content/style.txt ${CMAKE_BINARY_DIR}/drawings.txt ${drawings}
  COMMAND ${CMAKE_SOURCE_DIR}/tools/pack-icons ${CMAKE_BINARY_DIR}/content
  COMMENT "Drawing icons" VERBATIM)
add_custom_target(icons ALL DEPENDS ${CMAKE_BINARY_DIR}/content/Icons.png)
