namespace Tidecall.Game.World;

/// <summary>Covers the whole screen with a colour. Cancelling a token ends the wait, never the tint.</summary>
public sealed class ScreenService(IMessageHub messageHub)
{
    private const float FlashTime = 0.2f;

    public Task TintScreen(TintScreenHandler.Argument parameters, CancellationToken token)
    {
        var hasEnded = false;
        parameters.OnEnded += () => hasEnded = true;
        messageHub.PublishMessage(new Message.Ui.TintScreen(parameters));
        return Wait.Until(() => hasEnded, token);
    }

    /// <summary>Up to full opacity and back, in whatever colour the tint had.</summary>
    public async Task FlashScreen(CancellationToken token)
    {
        await TintScreen(new() { TargetColor = Color.White, Duration = FlashTime, AlphaOnly = true }, token);
        await TintScreen(new() { TargetColor = Color.Clear, Duration = FlashTime, AlphaOnly = true }, token);
    }

    public Task TintToAlpha(float alpha, CancellationToken token) =>
        TintScreen(new() { TargetColor = new Color(alpha, alpha, alpha, alpha), AlphaOnly = true }, token);

    public Task TintToColor(Color color, CancellationToken token) => TintScreen(new() { TargetColor = color }, token);
}
