# All icons and frames are drawn onto one sheet when the game is built. What the build makes of content lies beside the program.
file(GLOB drawings CONFIGURE_DEPENDS art/icons/*.svg art/icons/frames/*.svg)
add_custom_command(OUTPUT ${CMAKE_BINARY_DIR}/content/Icons.png ${CMAKE_BINARY_DIR}/content/Icons.txt
  DEPENDS tools/pack-icons art/icons/drawing.py content/style.txt ${drawings}
  COMMAND ${CMAKE_SOURCE_DIR}/tools/pack-icons ${CMAKE_BINARY_DIR}/content
  COMMENT "Drawing icons")
add_custom_target(icons ALL DEPENDS ${CMAKE_BINARY_DIR}/content/Icons.png)
