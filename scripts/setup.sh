# Shared by play, test and .ci/run.

export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1

fail() { echo "$1" >&2; exit 1; }

command -v dotnet >/dev/null || fail "Tidecall needs the .NET 10 SDK, and there is no 'dotnet' on the path."

# What the window needs from the system.
WINDOW_PACKAGES=(libx11-6 libxi6 libxrandr2 libxcursor1 libxinerama1 libgl1 libglx-mesa0 libgl1-mesa-dri)

RELEASE=artifacts/release

build_release() { dotnet publish src/Tidecall.Desktop -o "$RELEASE" -v quiet "$@"; }

has_display() { [ "$(uname)" != Linux ] || [ -n "${DISPLAY:-}" ]; }

# install_missing PACKAGE...: installs those of the Debian packages that this machine lacks.
install_missing() {
  command -v dpkg-query >/dev/null && command -v apt-get >/dev/null || return 0
  local package missing=() as_root=()
  for package in "$@"; do
    dpkg-query -W -f '${db:Status-Status}\n' "$package" 2>/dev/null | grep -qx installed || missing+=("$package")
  done
  [ ${#missing[@]} -gt 0 ] || return 0

  echo "Installing what this machine lacks: ${missing[*]}"
  local advice="As an administrator, run: apt-get update && apt-get install ${missing[*]}"
  if [ "$(id -u)" != 0 ]; then
    command -v sudo >/dev/null && sudo -v -p "That needs an administrator's rights. Password for %u: " ||
      fail "That needs an administrator's rights. $advice"
    as_root=(sudo)
  fi
  "${as_root[@]}" apt-get update -qq || echo "The package lists could not all be updated; trying with those at hand."
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qq -y --no-install-recommends "${missing[@]}" >/dev/null ||
    fail "The installation failed. $advice"
}

on_virtual_screen() { xvfb-run --auto-servernum --server-args="-screen 0 1080x1920x24" "$@"; }
