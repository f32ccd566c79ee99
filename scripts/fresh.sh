#!/usr/bin/env bash
# fresh.sh [bookworm|trixie]: do ./play and ./test work where nothing is installed, as README.md promises?
# Tries this folder's last commit on a minimal Debian in a temporary folder, as an ordinary user with sudo. Takes a
# quarter of an hour and 3 GB, and wants root and debootstrap. Packages come from where this system gets its own.
# A step that fails leaves its log, everything else is removed.
set -euo pipefail
cd "$(dirname "$0")/.."
release=${1:-trixie} folder=$(mktemp -d) failed=
root=$folder/root

clean_up() {
    local job
    trap "" INT TERM HUP  # whoever is impatient, or closes the terminal, leaves nothing behind either
    for job in $(jobs -p); do pkill -KILL -P "$job" || true; done
    wait
    rm -rf --one-file-system "$root"
    [ "$failed" ] || rm -r "$folder"
}
trap clean_up EXIT
trap 'exit 1' INT TERM HUP

# step NAME COMMAND...: mounts and processes of the command end with it.
step() {
    local name=$1 start=$SECONDS
    shift
    unshare --mount --pid --fork --kill-child "$@" >"$folder/$name.log" 2>&1 &
    wait $! || failed=", FAILED: see $folder/$name.log"
    echo "$name: $((SECONDS - start)) s$failed"
    [ ! "$failed" ]
}

# inside NAME USER COMMAND: a step in the new system, in the user's home.
inside() {
    step "$1" bash -euc '
        mount -t proc proc "$0/proc"
        mount -t sysfs -o ro sysfs "$0/sys"
        mount --rbind /dev "$0/dev"
        mount -t tmpfs tmpfs "$0/dev/shm"
        exec chroot "$0" /usr/bin/env -i su --login "$1" --command "set -eu; $2"
    ' "$root" "$2" "$3"
}

own=$(. /etc/os-release && echo "$VERSION_CODENAME")
sources=$(apt-get indextargets --format 'deb $(REPO_URI) $(RELEASE) $(COMPONENT)' 'Created-By: Packages' |
    sed -n "s/ $own\(-[^ ]*\)\? / $release\1 /p")
mirror=$(awk -v release="$release" '$3 == release {print $2; exit}' <<<"$sources")
eval "$(apt-config shell http_proxy Acquire::http::Proxy)"
export http_proxy
step debian debootstrap --variant=minbase "$release" "$root" "$mirror"
echo force-unsafe-io >"$root/etc/dpkg/dpkg.cfg.d/hurry"  # this system needn't outlast a power cut
echo "$sources" >"$root/etc/apt/sources.list"
apt-config dump | grep -iE '^Acquire::(.*proxy|Check-)' >"$root/etc/apt/apt.conf.d/99host" || true
cp -r /etc/apt/trusted.gpg.d "$root/etc/apt"
echo "127.0.0.1 localhost $(hostname)" >"$root/etc/hosts"
inside user root 'apt-get update; apt-get install -y sudo; useradd --create-home player
    echo "player ALL=(ALL) NOPASSWD: ALL" >/etc/sudoers.d/player'

project=$root/home/player/project
git clone -q --depth 1 "file://$PWD" "$project"
printf '%s\n' 'give everything' 'wait page MenuView' 'wait 2' 'shot picture.png' >"$project/../picture.txt"
chown -R --reference="$project/.." "$project"

inside play player 'SDL_VIDEODRIVER=offscreen project/play --script picture.txt; test -s project/picture.png'
inside test player project/test
