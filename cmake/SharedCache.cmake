# Several checkouts share what the compiler has made: the cache leaves their folders out of its keys, and the
# standard headers are compiled once for all of them, into a folder beside the cache.
#
# CMake's own target_precompile_headers and UNITY_BUILD would be shorter, but write whole paths (measured with CMake
# 3.25, ccache 4.7 and clang 19). What clang makes of the headers in one checkout isn't found again in another, and
# neither is anything that is compiled with them. Unity builds are found again, but the cache has to preprocess each
# bundle for that: 0.75 seconds of a processor instead of 0.2, which makes `quick` from nothing a seventh slower.

# Without a home that can be written, or when another user has left caches there, as `sudo` may do, each build folder
# keeps what it makes.
set(CACHES $ENV{HOME}/.cache)
execute_process(COMMAND sh -c "[ -d \"$HOME\" ] && cd \"$HOME\" && mkdir -p .cache && [ -w .cache ] &&
        ! find .cache/ccache .cache/pegs-and-portals ! -writable | grep -q ."
    RESULT_VARIABLE isHomeless ERROR_QUIET)
if(isHomeless)
    set(CACHES ${CMAKE_BINARY_DIR}/caches)
    set(ownCache CCACHE_DIR=${CACHES}/ccache)
endif()

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${ownCache}
        CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_DEPEND=1 ${CCACHE})
endif()

# Each update of the compiler leaves 250 MB behind. Folders go that no cmake run has used for a month, and no compiler
# has read; a build that still needs one runs cmake, which makes it again.
function(remove_unused_headers)
    execute_process(WORKING_DIRECTORY ${CACHES}/pegs-and-portals COMMAND sh -c "for folder in */; do
        find \"$folder\" -type d -mtime -30 -o -type f -atime -30 | grep -q . || rm -rf \"$folder\"
    done" ERROR_QUIET)
endfunction()

# use_standard_headers(TARGET [HEADER...] [FLAGS ...]): the target's sources begin with StandardHeaders.h and these.
function(use_standard_headers target)
    cmake_parse_arguments(given "" "" FLAGS ${ARGN})
    file(READ ${CMAKE_SOURCE_DIR}/cmake/StandardHeaders.h text)
    string(REPLACE "#pragma once" "" text "${text}")
    foreach(header ${given_UNPARSED_ARGUMENTS})
        string(APPEND text "#include <${header}>\n")
    endforeach()
    string(TOUPPER ${CMAKE_BUILD_TYPE} type)
    separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS_${type}}")
    get_directory_property(options COMPILE_OPTIONS)
    list(APPEND flags -std=c++20 ${options} ${given_FLAGS})
    if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
        list(APPEND flags -fpch-instantiate-templates -Xclang -fno-pch-timestamp)
    endif()

    # The folder is named after all that went into it, down to the text of the system's headers.
    file(WRITE ${CMAKE_CURRENT_BINARY_DIR}/${target}Headers.h "${text}")
    execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${flags} -E -P -x c++ ${CMAKE_CURRENT_BINARY_DIR}/${target}Headers.h
        OUTPUT_VARIABLE expanded COMMAND_ERROR_IS_FATAL ANY)
    file(REAL_PATH ${CMAKE_CXX_COMPILER} compiler)
    file(TIMESTAMP ${compiler} compilerDate)
    string(MD5 key "${compiler} ${compilerDate} ${flags} ${expanded}")
    set(folder ${CACHES}/pegs-and-portals/${key})
    set(header ${folder}/Standard.h)

    if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
        set(compiled ${header}.pch)
        target_compile_options(${target} PRIVATE "SHELL:-Xclang -include-pch -Xclang ${compiled}")
    else()
        set(compiled ${header}.gch)
        target_compile_options(${target} PRIVATE -fpch-preprocess "SHELL:-include ${header}")
    endif()
    file(LOCK ${CACHES}/pegs-and-portals DIRECTORY GUARD FUNCTION)
    if(NOT EXISTS ${compiled})
        remove_unused_headers()
        file(WRITE ${header} "${text}")
        execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${flags} -x c++-header ${header} -o ${compiled}.new
            COMMAND_ERROR_IS_FATAL ANY)
        file(RENAME ${compiled}.new ${compiled})
    endif()
    file(TOUCH ${folder})
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${compiled} ${CMAKE_SOURCE_DIR}/cmake/StandardHeaders.h)
endfunction()
