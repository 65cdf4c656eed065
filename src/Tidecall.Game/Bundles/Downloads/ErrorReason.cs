namespace Tidecall.Game.Bundles;

/// <summary>Why a file did not arrive.</summary>
public enum ErrorReason
{
    NetworkError,

    /// <summary>Nothing usable was asked for, or the answer has no end.</summary>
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
public enum DownloadError
{
    /// <summary>The server answers, but not with what the game needs.</summary>
    ServerError,

    /// <summary>The disk is full or can't be written to.</summary>
    InsufficientSpace,
    NetworkUnreachable,
    NetworkUnstable,

    /// <summary>The address can't be used.</summary>
    Other,
    None,
}

public static class DownloadErrorConverter
{
    public static DownloadError Convert(ErrorReason? reason) => reason switch
    {
        null => DownloadError.None,
        ErrorReason.NetworkError or ErrorReason.Timeout => DownloadError.NetworkUnstable,
        ErrorReason.ArgumentError or ErrorReason.InternalError => DownloadError.ServerError,
        ErrorReason.InsufficientSpace or ErrorReason.IOException => DownloadError.InsufficientSpace,
        ErrorReason.IsOffline => DownloadError.NetworkUnreachable,
        _ => DownloadError.Other,
    };
}
