/*
 * Holds the wording for loading, lost connections, failed saves, maintenance and forced upgrades,
 * which may be needed before the text document has arrived. English.Finish therefore uses each
 * entry twice: it goes into the common document through English.Add, and it is written as a small
 * document of its own, named after the key. For loader_welcome that document is {"en":"Welcome
 * aboard"}.
 */
namespace Tidecall.Content.Texts;

/// <summary>What must be said without a connection. These take their parameters by number, and know no formats.</summary>
internal static class OfflineTexts
{
    /// <summary>
    /// Parameters are numbered from zero, so their order is a contract with the caller: attempt 3
    /// turns loader_connecting_attempt into "Connecting, attempt 3", and server_error_content needs
    /// two values. Named parameters or formats such as {count:$}, as the other tables use, don't
    /// belong here. Each key becomes the end of a content path, so it must be usable as a name
    /// there. The save texts that end in a colon have no parameter, so the template itself can't
    /// show which file was kept. error_content repeats the words of Error_Default in CommonTexts
    /// under another key; change both to keep them alike.
    /// </summary>
    public static Dictionary<string, string> All { get; } = new()
    {
        ["loader_connecting"] = "Connecting",
        ["loader_connecting_attempt"] = "Connecting, attempt {0}",
        ["loader_welcome"] = "Welcome aboard",
        ["loader_play_as_guest"] = "Play as guest",
        ["loader_sign_in"] = "Sign in",
        ["loader_guest_note"] = "A guest can sign in later and keep everything.",

        ["connection_slow"] = "Slow connection",
        ["connection_retry"] = "Try again",
        ["connection_reload"] = "Reload",

        ["no_connection_title"] = "No connection",
        ["no_connection_content"] = "The line to the harbour has snapped. Check your internet connection, then try again.",

        ["connection_abort_title"] = "Connection lost",
        ["connection_abort_content"] = "We drifted out of earshot. Try again to find the harbour.",

        ["server_error_title"] = "Something sprang a leak",
        ["server_error_content"] = "The harbour did not understand us. Nothing is lost, your last catch is safe. ({0}, {1})",

        ["error_title"] = "Something sprang a leak",
        ["error_button"] = "All right",
        ["error_content"] = "That went overboard. Please try again.",
        ["error_service_failing"] = "A part of the harbour is asleep. Sail on: what is missing comes by itself.",
        ["error_title_banned"] = "Kept in the harbour",
        ["error_content_banned"] = "This account may not sail at the moment. If you think that is a mistake, please write to us.",

        ["save_failed_title"] = "Your voyage is not saved",
        ["save_failed_content"] = "The disk is full or locked. You can sail on, but please mend that before you quit.",
        ["save_damaged_title"] = "Your saved game was damaged",
        ["save_damaged_content"] = "You sail on from the save before it. The damaged file is kept:",
        ["save_lost_content"] = "What can't be read begins anew, for no other save could take its place. The damaged file is kept:",

        ["purchase_failed"] = "The purchase did not go through. Please try again later.",

        ["maintenance_title"] = "Back in a moment",
        ["maintenance_content"] = "We are patching the hull. Your boats are safe in the harbour.",
        ["maintenance_button"] = "Try again",

        ["forced_upgrade_title"] = "New sails are here",
        ["forced_upgrade_content"] = "This version is too old for the open sea. Get the new one to sail on.",
        ["forced_upgrade_button"] = "Open the store",
        ["forced_upgrade_no_browser"] = "No browser has opened. You can get the new version at {0}",

        ["DisconnectPopup_Text_Title"] = "Connection lost",
        ["DisconnectPopup_Text_Description"] = "We drifted out of earshot. Reload to find the harbour again.",
    };
}
