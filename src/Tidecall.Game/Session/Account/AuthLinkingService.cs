/*
 * Links the current profile to a provider account and settles what happens when that account
 * already holds another profile. TryToLinkToAuthProvider first asks the server for the account's
 * profile, links if there is none, and otherwise lets the player choose through a popup, unless
 * the current profile is blank. Switching stores the new credentials and restarts the session;
 * keeping the current profile signs the provider out again. Linking and claiming the reward both
 * update the shared player state first and then publish AuthLinkingChanged, which also makes this
 * class refresh its red dot.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>Ties the profile to a provider's account, so that other devices can reach it, and claims the reward for doing so.</summary>
public sealed class AuthLinkingService(
    RewardsService rewardsService,
    PlayerState player,
    IMessageHub messageHub,
    ScreenManager screenManager,
    IAuthTokenProvider authTokenProvider,
    IAuthTokenWriter authTokenWriter,
    AuthService authService,
    IApplicationConnectedLifecycleManager lifecycleManager,
    IConnectionManager connection,
    CompositeBlockerWithThrobber blocker,
    RedDotService redDotService,
    Model model)
    : IRedDotSender, IInitializable, IDisposable, IMessageReceiver<Message.State.AuthLinkingChanged>
{
    public enum ProfileLinkingResult
    {
        /// <summary>The account had no profile and the link was asked for; the server may still have refused it.</summary>
        NoConflict,

        /// <summary>The account has another profile, and the player kept the current one.</summary>
        ConflictCancel,

        /// <summary>The account has another profile, and the game restarts with it.</summary>
        ConflictUseRemote,
    }

    public event Action? OnRedDotNotificationUpdateOccurred;

    public IReadOnlySet<AuthProviderType> LinkedProviders => player.LinkedAuthProviders;

    /// <summary>
    /// A profile without characters counts as having nothing to lose, so a conflict is then settled
    /// without asking the player.
    /// </summary>
    public bool CurrentProfileIsBlank => player.CharacterSummaries.Count == 0;

    private bool IsRewardClaimable => player.AccountLinkingRewardState == AccountLinkingRewardState.Claimable;

    public void Initialize()
    {
        messageHub.Subscribe(this);
        redDotService.RegisterSender(this, RedDotCategory.Login_Reward);
    }

    public void Dispose()
    {
        messageHub.Unsubscribe(this);
        redDotService.UnregisterSender(this);
    }

    public int GetNumberOfRedDotNotifications(RedDotCategory category) => IsRewardClaimable ? 1 : 0;

    public MessageAction OnMessageReceived(Message.State.AuthLinkingChanged message, bool consumed)
    {
        OnRedDotNotificationUpdateOccurred?.Invoke();
        return MessageAction.Ignored;
    }

    /// <summary>
    /// Expects credentials from a sign-in that has already succeeded. Cancelling the token ends the
    /// requests and the wait for the popup with an exception, in which case neither branch below
    /// runs.
    /// </summary>
    public async Task<ProfileLinkingResult> TryToLinkToAuthProvider(AuthProviderData credentials, CancellationToken token)
    {
        if (await LinkUnlessTaken(credentials, token) is not { } otherProfile)
            return ProfileLinkingResult.NoConflict;

        var choice = CurrentProfileIsBlank ? ProfileLinkingResult.ConflictUseRemote : await AskPlayer(otherProfile, token);
        // The lock taken in LinkUnlessTaken is released before the popup opens, so the player can
        // press its buttons; a new one covers the restart or the sign-out.
        using var block = blocker.DoLock(this);
        if (choice == ProfileLinkingResult.ConflictUseRemote)
        {
            // The credentials must be stored before the restart, because the next session signs in
            // with the stored ones.
            authTokenWriter.SetAuthCredentials(credentials);
            lifecycleManager.DestroyAndRestartLifeCycleTask();
        }
        else
        {
            // Only the provider is signed out. The stored credentials were not touched on this
            // path, so the session goes on with the current profile.
            await authService.Logout(credentials.Type, token);
        }

        return choice;
    }

    /// <summary>The profile that is linked to the provider's account, if any.</summary>
    public async Task<PlayerState?> GetProfileInformation(AuthProviderData credentials, CancellationToken token)
    {
        var request = new GetPlayerByAuthInfoRequest { AuthInfo = credentials.ToAuthInfo() };
        // Null stands both for an account without a profile and for a request that brought no
        // reply.
        return (await connection.SendRequestAsync<GetPlayerReply>(request, token))?.Parse(model);
    }

    public async Task<bool> LinkProfileToAuthProvider(AuthProviderData credentials, CancellationToken token)
    {
        var request = new LinkSocialAccountRequest { SnAuthInfo = credentials.ToAuthInfo() };
        if (await connection.SendRequestAsync<LinkSocialAccountReply>(request, token) is not { } reply)
            return false;

        // A change of user clears the guest token, but this is still the same profile.
        var guestToken = authTokenProvider.GuestAuthToken;
        // The guest token has to be read before this call and written back after it, or it would
        // be lost.
        authTokenWriter.SetAuthCredentials(credentials);
        authTokenWriter.SetGuestAuthToken(guestToken);
        player.AccountLinkingRewardState = reply.NewAccountLinkingRewardState;
        player.LinkedAuthProviders.Add(credentials.Type);
        // Published last, so that receivers already see the new reward state and the added
        // provider.
        messageHub.PublishMessage(new Message.State.AuthLinkingChanged());
        return true;
    }

    public async Task ClaimLinkingProfileReward(CancellationToken token)
    {
        if (!IsRewardClaimable)
            return;

        // The reward and the Claimed state are applied only once a reply has arrived; without one
        // the state stays Claimable and the player can try again.
        var reply = await connection.SendRequestAsync<ClaimAccountLinkingRewardReply>(new ClaimAccountLinkingRewardRequest(), token);
        if (reply is null)
            return;

        rewardsService.AddReward(reply.Reward, usingRewardBuffer: true);
        player.AccountLinkingRewardState = AccountLinkingRewardState.Claimed;
        messageHub.PublishMessage(new Message.State.AuthLinkingChanged());
    }

    /// <summary>Yields the other profile when the account has one already.</summary>
    private async Task<PlayerState?> LinkUnlessTaken(AuthProviderData credentials, CancellationToken token)
    {
        using var block = blocker.DoLock(this);
        if (await GetProfileInformation(credentials, token) is { } otherProfile)
            return otherProfile;

        // After a successful link the profile is fetched a second time, now as the linked one, to
        // take over its count of free unlocked character slots. If the link or this fetch yields
        // nothing, the old count stays.
        if (await LinkProfileToAuthProvider(credentials, token) && await GetProfileInformation(credentials, token) is { } linked)
            player.FreeUnlockedCharacterSlotsCount = linked.FreeUnlockedCharacterSlotsCount;
        return null;
    }

    /// <summary>
    /// Turns the popup's callback into a task. TrySetResult lets a second selection pass without an
    /// exception, and the first one counts. Cancelling ends the wait but does not close the popup.
    /// </summary>
    private Task<ProfileLinkingResult> AskPlayer(PlayerState otherProfile, CancellationToken token)
    {
        var choice = new TaskCompletionSource<ProfileLinkingResult>();
        var argument = new ProfileConflictPopup.Argument(otherProfile, result => choice.TrySetResult(result));
        screenManager.EnqueueShowPopup(SMItem.SMPopup.ProfileConflictPopup, argument, transition: default);
        return choice.Task.WaitAsync(token);
    }
}
