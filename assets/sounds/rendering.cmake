# Scores (.abc) and recipes (.sox) become sounds at the same path. docs/sound.md tells how to write them.
find_file(SOUND_FONT NAMES FluidR3_GM.sf2 default-GM.sf2 default.sf2 NO_CACHE REQUIRED
    PATHS /usr/share/sounds/sf2 /usr/share/soundfonts)

set(HERE ${CMAKE_CURRENT_LIST_DIR})
file(GLOB_RECURSE SCORES CONFIGURE_DEPENDS RELATIVE ${HERE} ${HERE}/Audio/*.abc)
foreach(SCORE ${SCORES})
    string(REGEX REPLACE "[.]abc$" ".ogg" SOUND ${SCORE})
    render(sounds/${SOUND}
        DEPENDS ${HERE}/${SCORE} ${HERE}/score.sh ${HERE}/loop.sh
        COMMAND sh ${HERE}/whole.sh ${HERE}/score.sh ${HERE}/${SCORE} ${SOUND_FONT} ${OUTPUT}/sounds/${SOUND})
endforeach()

file(GLOB_RECURSE RECIPES CONFIGURE_DEPENDS RELATIVE ${HERE} ${HERE}/Audio/*.sox)
foreach(RECIPE ${RECIPES})
    string(REGEX REPLACE "[.]sox$" ".ogg" SOUND ${RECIPE})
    render(sounds/${SOUND}
        DEPENDS ${HERE}/${RECIPE} ${HERE}/recipe.sh ${HERE}/loop.sh
        COMMAND sh ${HERE}/whole.sh ${HERE}/recipe.sh ${HERE}/${RECIPE} ${OUTPUT}/sounds/${SOUND})
endforeach()
