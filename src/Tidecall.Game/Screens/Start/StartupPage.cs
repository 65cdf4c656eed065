/*
 * Runs the start-up steps one after another, highest priority first, each time the page comes to
 * the front, and then asks StartupFlow for the initial screen. The steps are found by reflection,
 * then created and injected in OnCreation. A walk stops early at a failed ping or at a step that
 * can't be awaited; the next foreground, or after a failed ping the connection event, starts again
 * from the top. The throbber lock held by this page keeps two walks from overlapping.
 */
using System.Globalization;
using Tidecall.Game.Audio;
using Tidecall.Game.Common;
using Tidecall.Game.Navigation;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Screens;

/// <summary>Walks the start-up steps whenever it is in front, and hands over to the title when none is left.</summary>
public sealed class StartupPage : SMPage
{
    /// <summary>
    /// A concrete class that implements IStartupLogic becomes a step without being registered. It
    /// needs a public parameterless constructor, because OnCreation makes it with
    /// Activator.CreateInstance.
    /// </summary>
    private static readonly Type[] StepTypes =
        [.. typeof(StartupPage).Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(IStartupLogic)))];

    [Inject] private readonly Logger logger = null!;
    [Inject] private readonly SessionHandler sessionHandler = null!;
    [Inject] private readonly GetMainScopeCancellationToken getCancellationToken = null!;
    [Inject] private readonly ScreenManager screenManager = null!;
    [Inject] private readonly IResolver di = null!;
    [Inject] private readonly StartupFlow startupFlow = null!;
    [Inject] private readonly AudioService audioService = null!;
    [Inject] private readonly ThrobberService throbberService = null!;

    private List<IStartupLogic> allStartupLogic = [];
    private bool startupFlowInterruptedBecauseOfConnectionLost;

    private static string TimeOfDay => Clock.UtcNow.ToLocalTime().ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture);

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        var steps = StepTypes.Select(type => (IStartupLogic)Activator.CreateInstance(type)!.Inject(di));
        // The sort is stable, so steps of equal priority stay in the order in which reflection
        // listed them. Storing the result in a list creates the steps once, not at each walk.
        allStartupLogic = [.. steps.OrderByDescending(step => step.Priority)];
    }

    public override void OnFirstForeground(int foregroundIteration, bool goingForward)
    {
        sessionHandler.OnConnectionSpeedReestablished += OnConnectionSpeedReestablished;
        audioService.Play("ftue-music");
    }

    public override void OnForeground(bool goingForward) => EvaluateStartupFlow().Forget();

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        if (goingForward)
            screenManager.EnqueueShowUIOverlay(SMItem.SMOverlay.StartupCheatsOverlay);
    }

    public override void OnWaiting()
    {
        sessionHandler.OnConnectionSpeedReestablished -= OnConnectionSpeedReestablished;
        screenManager.EnqueueHideUIOverlay(SMItem.SMOverlay.StartupCheatsOverlay);
    }

    private void OnConnectionSpeedReestablished()
    {
        if (startupFlowInterruptedBecauseOfConnectionLost)
            EvaluateStartupFlow().Forget();
    }

    private async Task EvaluateStartupFlow()
    {
        if (throbberService.HasLock(this))
            return;
        startupFlowInterruptedBecauseOfConnectionLost = false;
        // The lock is released before the initial screen is asked for, and also when the walk
        // stops early.
        using (throbberService.DoLock(this))
        {
            if (!await Walk(getCancellationToken()))
                return;
        }

        startupFlow.ShowInitialScreen();
    }

    private async Task<bool> Walk(CancellationToken token)
    {
        // The filter is lazy: a step's condition is read when its turn comes, so it sees what the
        // earlier steps have done.
        foreach (var step in allStartupLogic.Where(step => step.HasTriggerCondition))
        {
            // Cancellation ends the waiting, not the ping itself.
            if (!await sessionHandler.Ping(CancellationToken.None).WaitAsync(token))
            {
                startupFlowInterruptedBecauseOfConnectionLost = true;
                return false;
            }

            if (step is IStartupLogicAwaitable awaitable)
            {
                await Run(awaitable, token);
                continue;
            }

            logger.LogRelease(LogLevel.Log, $"Starting startup step '{step.GetType().Name}' at {TimeOfDay}");
            // Such a step gives no sign of its end, so the walk stops here and a later one goes
            // on. The step is triggered again then if its condition still holds.
            step.Trigger();
            return false;
        }

        return true;
    }

    private async Task Run(IStartupLogicAwaitable step, CancellationToken token)
    {
        logger.LogRelease(LogLevel.Log, $"Starting awaitable startup step '{step.GetType().Name}' at {TimeOfDay}");
        // A failed step is logged and the walk goes on with the next one. After a cancellation the
        // filter lets the exception through, which ends the walk.
        try
        {
            step.Trigger();
            await step.WaitForCompletion().WaitAsync(token);
            logger.LogRelease(LogLevel.Log, $"Finished awaitable startup step '{step.GetType().Name}' at {TimeOfDay}");
        }
        catch (Exception failure) when (!token.IsCancellationRequested)
        {
            PlatformLog.Exception(failure, step);
        }
    }
}
