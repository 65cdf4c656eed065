/*
 * Adds up the time passed to Update and calls the callback once when the limit is reached. Start
 * sets the time to zero but leaves IsPaused as it is, so a paused timer also needs Pause(false).
 * Reset drops the limit and callback as well.
 */
namespace Tidecall.Core;

/// <summary>A countdown that its owner advances by hand. Without a limit it is a stopwatch.</summary>
public sealed class Timer(float timeLimit = 0, Action? callback = null)
{
    private Action? endCallback = callback;

    public float Time { get; set; }
    public float TimeLimit { get; set; } = timeLimit;
    public bool IsRunning { get; set; }
    public bool IsPaused { get; set; }

    /// <summary>
    /// Needs a limit above zero. It can exceed 1, because Time keeps the overshoot: steps of 0.5
    /// against a limit of 0.8 end at 1.25.
    /// </summary>
    public float TimeNormalized => Time / TimeLimit;

    public void Start() => (Time, IsRunning) = (0, true);

    public void Start(float timeLimit) => Start(timeLimit, endCallback);

    public void Start(float timeLimit, Action? callback)
    {
        (TimeLimit, endCallback) = (timeLimit, callback);
        Start();
    }

    public void Pause(bool paused) => IsPaused = paused;

    public void Reset() => (Time, TimeLimit, IsRunning, IsPaused, endCallback) = (0, 0, false, false, null);

    public void SetTimeLimit(float timeLimit) => TimeLimit = timeLimit;

    public void SetCallback(Action? callback) => endCallback = callback;

    public void Update(float deltaTime)
    {
        if (!IsRunning || IsPaused)
            return;

        Time += deltaTime;
        if (TimeLimit <= 0 || Time < TimeLimit)
            return;

        // Stopped before the callback runs, so that the callback can start the timer again.
        IsRunning = false;
        endCallback?.Invoke();
    }
}
