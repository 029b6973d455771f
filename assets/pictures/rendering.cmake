# Every SVG below UIResource becomes a PNG of the same path. What several pictures
# share lies in kit/, and a picture asks for it by a line <?kit 纸 山水?>; a kit may ask
# for others. A picture is rendered anew when it or a kit it stands on has changed.
set(PICTURES ${CMAKE_CURRENT_LIST_DIR})
find_program(RSVG_CONVERT rsvg-convert REQUIRED)
include(${PICTURES}/backdrops.cmake)

# The kits that FILE asks for, and those they ask for in turn, each once.
function(kits_of FILE OUT)
    set(FOUND ${${OUT}})
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${FILE})
    file(STRINGS ${FILE} ASKED ENCODING UTF-8 REGEX "<\\?kit [^?]*\\?>")
    string(REGEX REPLACE "<\\?kit |\\?>" "" ASKED "${ASKED}")
    string(REPLACE " " ";" ASKED "${ASKED}")
    foreach(KIT ${ASKED})
        if(NOT ${PICTURES}/kit/${KIT}.svg IN_LIST FOUND)
            list(APPEND FOUND ${PICTURES}/kit/${KIT}.svg)
            kits_of(${PICTURES}/kit/${KIT}.svg FOUND)
        endif()
    endforeach()
    set(${OUT} ${FOUND} PARENT_SCOPE)
endfunction()

# Adds what FILE names behind PATTERN.
function(names_in FILE PATTERN OUT)
    file(READ ${FILE} TEXT)
    string(REGEX MATCHALL "${PATTERN}[^\")]+" NAMES "${TEXT}")
    list(TRANSFORM NAMES REPLACE "${PATTERN}" "")
    set(${OUT} ${${OUT}} ${NAMES} PARENT_SCOPE)
endfunction()

# rsvg-convert ignores a missing id without a message. Only pictures are checked, since a kit may use colours
# and shapes that its pictures define.
function(check_uses FILE)
    names_in(${FILE} "(href=\"|url\\()#" USED)
    foreach(HOLDER ${FILE} ${ARGN})
        names_in(${HOLDER} " id=\"" HELD)
    endforeach()
    list(REMOVE_ITEM USED ${HELD} "")
    if(USED)
        message(SEND_ERROR "${FILE} uses what neither it nor its kits hold: ${USED}")
    endif()
endfunction()

file(GLOB_RECURSE SOURCES CONFIGURE_DEPENDS RELATIVE ${PICTURES} ${PICTURES}/UIResource/*.svg)
foreach(SOURCE ${SOURCES})
    string(REGEX REPLACE "svg$" "png" PNG ${SOURCE})
    set(KITS "")
    kits_of(${PICTURES}/${SOURCE} KITS)
    check_uses(${PICTURES}/${SOURCE} ${KITS})
    render(pictures/${PNG}
        DEPENDS ${PICTURES}/${SOURCE} ${KITS} ${PICTURES}/draw.sh ${PICTURES}/fonts.conf
        COMMAND sh ${PICTURES}/draw.sh ${RSVG_CONVERT} ${PICTURES}/${SOURCE} ${OUTPUT}/pictures/${PNG} ${KITS})
    if(PNG MATCHES "${BACKDROPS}")
        string(REGEX REPLACE "png$" "jpg" JPG ${PNG})
        render(pictures/${JPG}
            DEPENDS ${OUTPUT}/pictures/${PNG}
            COMMAND sh -c "pngtopnm \"$0\" | pnmtojpeg --quality=88 --sample=2x2 >\"$1\""
                ${OUTPUT}/pictures/${PNG} ${OUTPUT}/pictures/${JPG})
    endif()
    # The mini map shows hundreds of the land's pictures at once, and couldn't wait for the large ones.
    if(PNG MATCHES "^UIResource/舆图/")
        string(REPLACE "/舆图/" "/舆图小/" SMALL ${PNG})
        render(pictures/${SMALL}
            DEPENDS ${PICTURES}/${SOURCE} ${KITS} ${PICTURES}/draw.sh ${PICTURES}/fonts.conf ${PICTURES}/small.sh
            COMMAND sh ${PICTURES}/small.sh ${RSVG_CONVERT} ${PICTURES}/${SOURCE} ${OUTPUT}/pictures/${SMALL} ${KITS})
    endif()
endforeach()
