# Read by the scripts of this project, from its root: installs what a computer lacks, or says what to install.

# need PACKAGE...: Debian packages. Where they can't be installed, one clear sentence.
need() {
    command -v dpkg-query >/dev/null || return 0
    local package missing=()
    for package in "$@"; do
        [ "$(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return 0
    if [ "$(id -u)" = 0 ]; then
        echo "Installing ${missing[*]} ..." >&2
        local log
        log=$(mktemp)
        if { apt-get update && apt-get install -y --no-install-recommends "${missing[@]}"; } >"$log" 2>&1; then return 0; fi
        tail -n 5 "$log" >&2
    fi
    echo "Please install first: apt-get install ${missing[*]}" >&2
    exit 1
}

need_dotnet() {
    command -v dotnet >/dev/null && return
    echo "Please install the .NET SDK 10 first: https://dotnet.microsoft.com/download" >&2
    exit 1
}

# What the window stands on, and a virtual screen where there is no real one.
need_window() {
    if [ ! -e artifacts/window-ready ]; then
        need libgl1 libgl1-mesa-dri libx11-6 libxrandr2 libxinerama1 libxcursor1 libxi6 libasound2
        mkdir -p artifacts && touch artifacts/window-ready
    fi
    [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ] || command -v Xvfb >/dev/null || need xvfb
}

# build PROJECT CONFIGURATION: only where a source is newer than what was built last.
build() {
    local stamp="artifacts/built-$(basename "$1")-$2"
    [ -e "$stamp" ] && [ -z "$(find src "$1" Directory.* .editorconfig -type f -newer "$stamp" -print -quit)" ] && return
    mkdir -p artifacts
    touch "$stamp.new"
    echo "Building ..." >&2
    local output
    output=$(dotnet build "$1" -c "$2" -v quiet -nologo 2>&1) || { echo "$output" >&2; exit 1; }
    mv "$stamp.new" "$stamp"
}
