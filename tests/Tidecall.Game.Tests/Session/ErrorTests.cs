/*
 * Checks how errors from the server, from logins and from purchases end: in silence, in a panel,
 * in a restart, in a logout or in the upgrade panel. Connect(Rules) loads the table below as
 * configuration, and Connect without it leaves the built-in behaviour. Push sends a message and
 * returns once the game has logged its handling, after which Shown and Restarts tell the outcome;
 * Close taps the panel's button, which is where delayed restarts and logouts happen. The class
 * also receives back key messages itself, to see whether something consumed them before.
 */
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Net;
using Tidecall.Game.Session;
using Tidecall.Proto;
using Code = Tidecall.Proto.ServerError.Types.Code;
using PurchaseReason = Message.State.PurchaseFailed.Reason;

namespace Tidecall.Game.Tests.Session;

public sealed class ErrorTests : SessionRig, IMessageReceiver<Message.UserInput.OnBackButtonPressed>
{
    /// <summary>
    /// Rules name their type as reflection does, with a plus sign before a nested type.
    /// </summary>
    private const string CodeType = "Tidecall.Proto.ServerError+Types+Code";

    /// <summary>
    /// Order and type both matter. The first row shares the value Internal but belongs to another
    /// type, so it must not log anybody out, and of the two rows for TeamNoLongerAvailable the
    /// silent first one wins. A code without a row of its own can fall back to "default", as
    /// Internal does.
    /// </summary>
    private static readonly ErrorRuleEntry[] Rules =
    [
        new() { Type = "Another.Type", Value = "Internal", NeedLogout = true },
        new() { Type = CodeType, Value = "default", Visible = true, Message = "error_content", ExtraInfoVisible = true },
        new() { Type = CodeType, Value = "TeamNoLongerAvailable" },
        new() { Type = CodeType, Value = "TeamNoLongerAvailable", Visible = true },
        new() { Type = CodeType, Value = "20", NeedRestart = true },
        new() { Type = CodeType, Value = "IllegalOperation", Visible = true, NeedRestart = true, Message = "error_content" },
        new() { Type = CodeType, Value = "LoggedInOnAnotherDevice", Title = "server_error_title", Message = "error_content" },
        new() { Type = CodeType, Value = "PlayerWasDeleted", Visible = true, NeedLogout = true, NeedRestart = true },
        new() { Type = "Message+State+PurchaseFailed+Reason", Value = "AlreadyRunning" },
    ];

    private readonly List<bool> backKeysTaken = [];

    private ErrorPanel ErrorPanel => Panel<ErrorPanel>();

    /// <summary>
    /// Null means that the panel is closed, while an empty string means that it is open without
    /// text, as for PlayerWasDeleted, whose rule has no message.
    /// </summary>
    private string? Shown => ErrorPanel.Content.Active ? ErrorPanel.Text.Text : null;

    [Theory]
    [InlineData(Code.Internal, "error_content\nref-1", 0, 0, false)]
    [InlineData(Code.PlayerIsBanned, "error_content_banned\nref-1", 0, 0, false)]
    [InlineData(Code.TeamNoLongerAvailable, null, 0, 0, false)]
    [InlineData(Code.ReconnectionRequired, null, 1, 1, false)]
    [InlineData(Code.IllegalOperation, "error_content", 0, 1, false)]
    [InlineData(Code.PlayerWasDeleted, "", 0, 1, true)]
    public void TheConfiguredRuleDecides(Code code, string? text, int restartsAtOnce, int restartsAfterClosing, bool logsOut)
    {
        Connect(Rules);
        Push(new ServerError { ErrorCode = code, CorrelationId = "ref-1" });
        Assert.Equal((text, restartsAtOnce), (Shown, Restarts));

        if (text is not null)
            Close();
        // An emptied guest token is the mark of a logout.
        Assert.Equal((null, restartsAfterClosing, logsOut), (Shown, Restarts, Credentials.GuestAuthToken == ""));
    }

    [Theory]
    [InlineData("refused")]
    [InlineData("forgotten")]
    [InlineData("without sessions")]
    public void AForgottenLoginBeginsANewSessionByItself(string how)
    {
        // Has to be set before Connect, since it governs whether the login yields a session to
        // resume.
        Server.GivesSessions = how != "without sessions";
        Connect(Rules);
        if (how == "refused")
        {
            Server.Refuse<GetTeamRequest>(Code.Unauthenticated);
            // Three refusals arrive close together and must still cause one restart.
            for (var request = 0; request < 3; request++)
                Get<IConnectionManager>().SendInBackgroundAsync<GetTeamReply>(new GetTeamRequest()).Forget();
        }
        else
        {
            Server.ForgetSessions();
            Server.Cut();
            Timers.Elapse(1);
        }

        Until(() => Restarts > 0);
        // Leaves time for a second restart or a late notice to show up, so that the count of 1
        // means something.
        Host.Run(5);
        Assert.Equal((null, 1, false), (Shown, Restarts, Panel<SlowConnectionFeedback>().NoConnectionContent.Active));
    }

    [Fact]
    public void OfWhatNobodyAskedForOnePanelIsEnough()
    {
        Connect(Rules);
        Push(new ServerError { ErrorCode = Code.Internal });
        Close();
        // The first panel has been closed, yet a second unrequested error and a failing service
        // stay silent. The refused ping below was asked for, so its error is shown.
        Push(new ServerError { ErrorCode = Code.Internal });
        Get<IMessageHub>().PublishMessage(new Message.Network.ServiceFailing());
        Assert.Null(Shown);

        Server.Refuse<Ping>(Code.Internal);
        var ping = Get<SessionHandler>().Ping();
        Until(() => ping.IsCompleted);
        Assert.Equal("error_content\nscripted", Shown);
    }

    [Theory]
    [InlineData(true, Code.PlayerIsBanned, "error_title_banned", "error_content_banned")]
    [InlineData(false, Code.PlayerIsBanned, "error_title_banned", "error_content_banned")]
    [InlineData(false, Code.LoggedInOnAnotherDevice, "server_error_title", "error_content")]
    public void WhatTheServerSaysBeforeItHangsUpIsShown(bool isLogin, Code reason, string title, string text)
    {
        if (isLogin)
        {
            Server.Hold<LoginRequest>();
            SignIn();
            Until(() => Server.Received<LoginRequest>().Any());
            // No rules are loaded in this case, yet the ban has the same title and text as after
            // Connect(Rules).
            Server.Reply<LoginRequest>(new ServerError { ErrorCode = reason });
        }
        else
        {
            Connect(Rules);
            Server.Hold<Ping>();
            Get<IConnectionManager>().SendRequest(new Ping());
            Eventually.True(() => Server.HeldRequests == 1);
            // Sent with Server.Push, because the local Push would wait for the handling, and here
            // the message is to be seen after the line breaks.
            Server.Push(new DisconnectedNotification { Reason = reason });
            Server.Reply<Ping>(new Pong());
        }

        var connection = Get<ConnectionManager<ServerError>>();
        // The Pong was sent after the notice, so once the ping is settled the notice has reached
        // the client too, and cutting the line cannot lose it.
        Eventually.True(() => connection.RequestsUnderWay == 0);
        Server.ForgetSessions();
        Server.Cut();
        Eventually.True(() => connection.ClientState == PylonClient.State.Connecting);
        Until(() => Shown is not null);
        // More than a minute passes without another login: a stated reason ends the attempts until
        // the player closes the panel.
        Host.Run(70, step: 1);
        Assert.Equal((title, text), (ErrorPanel.Title.Text, Shown));
        Assert.Single(Server.Received<LoginRequest>());
        Close();
        Assert.Equal(1, Restarts);
    }

    [Fact]
    public void ARestartThatNeverHelpsIsLeftToThePlayer()
    {
        Connect(Rules);
        // Uses up the free login turns. ReconnectionRequired, which restarts at once in the rule
        // test, now shows a panel and restarts after it is closed.
        for (var login = 0; login < 5; login++)
            Host.Finish(Get<LoginPacing>().AwaitTurn(default));
        Push(new ServerError { ErrorCode = Code.ReconnectionRequired });
        Assert.Equal(("error_content", 0), (Shown, Restarts));

        Close();
        Assert.Equal(1, Restarts);
    }

    [Fact]
    public void ALaterMessageDoesNotSwallowAPendingRestart()
    {
        Connect(Rules);
        Push(new ServerError { ErrorCode = Code.IllegalOperation });
        // The ban has no restart of its own and replaces the text, but the restart owed to the
        // first error must survive.
        Push(new ServerError { ErrorCode = Code.PlayerIsBanned });
        Assert.Equal("error_content_banned", Shown);

        Close();
        Assert.Equal(1, Restarts);
    }

    [Fact]
    public void TheBackKeyClosesAnErrorAndReachesNothingBelowASign()
    {
        Connect(Rules);
        Get<IMessageHub>().Subscribe(this);
        Get<TroubleSigns>().Toggle(TroubleSign.ConnectionLost, true);
        Push(new ServerError { ErrorCode = Code.Internal });
        // Press 1 closes the error, press 2 is held back by the sign alone, and press 3 comes
        // after the sign was switched off and passes through. That gives true, true, false for
        // consumed.
        for (var press = 0; press < 3; press++)
        {
            Get<IMessageHub>().PublishMessage(new Message.UserInput.OnBackButtonPressed());
            Assert.Null(Shown);
            Assert.Equal(press < 2, Panel<SlowConnectionFeedback>().NoConnectionContent.Active);
            Get<TroubleSigns>().Toggle(TroubleSign.ConnectionLost, press < 1);
        }

        Assert.Equal([true, true, false], backKeysTaken);
        Assert.Equal(0, Restarts);
    }

    [Theory]
    [InlineData(Code.PlayerIsBanned, "error_content_banned\nscripted", false)]
    [InlineData(Code.UnsupportedClientVersion, null, true)]
    [InlineData(Code.UnknownRequest, null, true)]
    public void SomeLoginErrorsEndTheAttemptsAndSpeakForThemselves(Code code, string? text, bool demandsUpgrade)
    {
        Server.Refuse<LoginRequest>(code);
        SignIn();
        Until(() => Handled > 0);
        // Runs past the minute in which refused logins are otherwise repeated, so a single
        // handshake proves that the attempts have ended.
        Host.Run(70, step: 1);

        Assert.Equal((text, demandsUpgrade), (Shown, Panel<ForcedUpgradePanel>().Content.Active));
        Assert.Single(Server.Handshakes);
        Assert.Empty(Failures);
        if (!demandsUpgrade)
            return;

        // When the browser cannot be opened, the store link is added to the end of the panel's
        // text.
        Device.Current.ShowInBrowser = _ => false;
        Host.Tap(Panel<ForcedUpgradePanel>().Button);
        Assert.EndsWith(Panel<ForcedUpgradePanel>().StoreLink, Panel<ForcedUpgradePanel>().Text.Text);
    }

    [Theory]
    [InlineData(AuthProviderType.Guest, false)]
    [InlineData(AuthProviderType.GooglePlayServices, true)]
    public void ADisconnectBeforeTheConfigurationNeverCostsAGuestItsKey(AuthProviderType provider, bool logsOut)
    {
        // Holding the client values keeps the login unfinished, so the disconnect is judged before
        // the configuration is there.
        Server.Hold<GetAllClientValuesRequest>();
        SignIn(provider);
        Until(() => Server.Received<GetAllClientValuesRequest>().Any());
        Push(new DisconnectedNotification { Reason = Code.LoggedInOnAnotherDevice });
        Until(() => Server.OpenConnections == 0);
        Host.Run(70, step: 1);
        Assert.Equal("DisconnectPopup_Text_Title", ErrorPanel.Title.Text);
        Assert.Single(Server.Handshakes);

        Close();
        // Both providers restart, but a guest keeps the token.
        Assert.Equal((1, logsOut), (Restarts, Credentials.GuestAuthToken == ""));
    }

    [Fact]
    public void WithoutAnyRuleTheBuiltInListsStillApply()
    {
        Connect();
        Push(new ServerError { ErrorCode = Code.Internal });
        Push(new ServerError { ErrorCode = Code.ReconnectionRequired });
        // Internal stays silent and ReconnectionRequired restarts at once; both hold without a
        // configured rule.
        Assert.Equal((null, 1), (Shown, Restarts));

        Push(new ServerError { ErrorCode = Code.InvalidArgument });
        Assert.Equal(("error_title", "error_content"), (ErrorPanel.Title.Text, Shown));
    }

    [Fact]
    public void AFailedPurchaseIsJudgedByTheRulesOfItsOwnReason()
    {
        Connect(Rules);
        var product = new StoreProduct("pearls") { Receipt = "proof-of-payment" };
        Get<IMessageHub>().PublishMessage(new Message.State.PurchaseFailed(PurchaseReason.AlreadyRunning, product));
        // The rule for AlreadyRunning has no Visible, hence no panel. A failure reason from the
        // store, added below, brings the panel up for the same purchase reason.
        Assert.Null(Shown);

        Get<IMessageHub>().PublishMessage(
            new Message.State.PurchaseFailed(PurchaseReason.AlreadyRunning, product, StoreFailureReason.PaymentDeclined));
        Assert.Equal("purchase_failed", Shown);
        Assert.StartsWith("PurchaseFailed: PaymentDeclined, id pearls data {", Assert.Single(Host.Problems).Text);
        // The product's data is logged, but the receipt is proof of payment and must stay out of
        // the log.
        Assert.DoesNotContain(Host.Log, line => line.Text.Contains(product.Receipt));

        Close();
        Assert.Equal(1, Restarts);
    }

    /// <summary>
    /// Counts handled messages by their log line, so the wording at the start of that line is part
    /// of what these tests rely on.
    /// </summary>
    private int Handled => Host.Log.Count(line => line.Text.StartsWith("ProcessErrorMessage"));

    private void Push(IMessage message)
    {
        // Taken before the push, so that a quick handling is not missed.
        var before = Handled;
        Server.Push(message);
        Until(() => Handled > before);
    }

    /// <summary>
    /// Notes whether the press was already consumed and returns Ignored, so that recording it does
    /// not count as handling it.
    /// </summary>
    public MessageAction OnMessageReceived(Message.UserInput.OnBackButtonPressed message, bool consumed)
    {
        backKeysTaken.Add(consumed);
        return MessageAction.Ignored;
    }

    private void Close()
    {
        Host.Frames();
        Host.Tap(ErrorPanel.Button);
    }
}
