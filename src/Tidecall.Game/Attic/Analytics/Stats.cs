/*
 * Uses a stored time stamp to tell the first start from later ones. OnInit writes the stamp and
 * posts a registration if it is missing, and then posts a login that carries the stamp.
 */
using System.Globalization;
using Tidecall.Game.Analytics;

namespace Tidecall.Game.Attic;

/// <summary>Tells a statistics backend of the first start on this device and of every start.</summary>
/// <param name="homeUrl">Ends with a slash.</param>
public sealed class Stats(string app, string homeUrl, string playerId)
{
    public const string RegistrationTs = "registrationTs";

    public async Task OnInit()
    {
        if (!Preferences.HasKey(RegistrationTs))
        {
            // Stored before the posts, because TrackLogin reads it back and its presence marks the
            // device as registered on later starts.
            Preferences.SetString(RegistrationTs, UnixTime.Now.ToString(CultureInfo.InvariantCulture));
            await TrackRegistration();
        }

        await TrackLogin();
    }

    public async Task TrackRegistration()
    {
        using var request = Http.PostForm($"{homeUrl}stats/registration", [new("app", app)]);
        await request.Send();
        PlatformLog.Info($"REGISTRATION: {request.Url}");
    }

    public async Task TrackLogin()
    {
        using var request = Http.PostForm(
            $"{homeUrl}stats/login",
            [new("app", app), new(RegistrationTs, Preferences.GetString(RegistrationTs, "0")), new("playerId", playerId)]);
        await request.Send();
    }
}
