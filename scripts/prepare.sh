# Sourced by ./play and ./test, from the project's folder: installs missing packages, then builds.

# Without a graphics card textures are ordinary memory, and with huge pages the first picture appears much sooner.
export GLIBC_TUNABLES=${GLIBC_TUNABLES:-glibc.malloc.hugetlb=1}

stop() {
    echo "$@" >&2
    exit 1
}

# build PRESET TARGET...
build() {
    local preset=$1 folder=build/$1 few="" gigabytes log
    shift
    check_folder
    install_packages
    if [ ! -f "$folder/build.ninja" ]; then
        echo "Building, which takes some minutes the first time"
        log=$(cmake --preset "$preset" 2>&1) || stop "$log"
    fi
    # Each compiler may take a gigabyte.
    gigabytes=$(awk '/^MemAvailable/ {print int($2 / 1e6)}' /proc/meminfo)
    [ "$gigabytes" -gt "$(nproc)" ] || few=-j$((gigabytes + 1))
    ninja -C "$folder" $few "$@" 2>&1 | tell_progress
}

# The project may be read-only, and `sudo ./play` leaves what only root can write.
check_folder() {
    mkdir -p build 2>/dev/null && [ ! "$(find build ! -writable -print -quit)" ] && return
    [ ! -w . ] || stop "Another user has built here: remove $PWD/build as root, then start again."
    stop "You can't write to $PWD: copy the project to a folder of your own, and start it there."
}

install_packages() {
    local missing as_root=""
    missing=$(missing_packages) || return 0
    [ "$(id -u)" = 0 ] || as_root=sudo
    if command -v apt-get >/dev/null && command -v ${as_root:-env} >/dev/null; then
        echo "Installing:" $missing
        # When a source of somebody else's is broken, these may still be had.
        $as_root sh -c 'apt-get update -q
            DEBIAN_FRONTEND=noninteractive apt-get install -qy --no-install-recommends "$@"' sh $missing && return
    fi
    stop "Please install these as root, then start again:" $missing
}

missing_packages() {
    local installed
    installed=$(dpkg-query -W -f '${binary:Package} ${db:Status-Status}\n' 2>/dev/null | sed -n 's/\(:[a-z0-9]*\)\? installed$//p')
    grep -vxFf <(printf '%s\n' "$installed") scripts/packages.txt
}

# Of what ninja reports, only what went wrong stays. On a terminal one line shows meanwhile how far it is.
tell_progress() {
    local line wipe=""
    [ ! -t 1 ] || wipe=$'\r\e[K'
    while IFS= read -r line; do
        case $line in
            "ninja: Entering"* | "ninja: no work"* | *"] Re-checking globbed"* | "-- "*) ;;
            "["[0-9]*/*"] "*) [ ! "$wipe" ] || printf '%sBuilding %s' "$wipe" "${line%%]*}]" ;;
            *) printf '%s%s\n' "$wipe" "$line" ;;
        esac
    done
    printf %s "$wipe"
}
