namespace Tidecall.Game.Bundles;

/// <summary>Why a file did not arrive.</summary>
public enum ErrorReason
{
    NetworkError,
    ArgumentError,
    InvalidRemoteUrl,
    InternalError,
    InsufficientSpace,
    Aborted,
    Timeout,
    IOException,
    IsOffline,
}

/// <summary>What a bundle group makes of it.</summary>
public enum DownloadError { ServerError, InsufficientSpace, NetworkUnreachable, NetworkUnstable, Other, None }

public static class DownloadErrorConverter
{
    public static DownloadError Convert(ErrorReason? reason) => reason switch
    {
        null => DownloadError.None,
        ErrorReason.NetworkError or ErrorReason.Timeout => DownloadError.NetworkUnstable,
        ErrorReason.ArgumentError or ErrorReason.InternalError or ErrorReason.IOException => DownloadError.ServerError,
        ErrorReason.InsufficientSpace => DownloadError.InsufficientSpace,
        ErrorReason.IsOffline => DownloadError.NetworkUnreachable,
        _ => DownloadError.Other,
    };
}
