/*
 * Tests the timing of three popups: a question, a message and a hint. They share a pattern: a
 * second request arrives while the first is in use or being answered, and the test checks who gets
 * the window. Time passes through Run, and answers come from clicks or keys.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Ui.ConfirmPopup;
using Halden.Ui.Hint;
using Halden.Ui.MessagePopup;
using static Halden.Ui.ConfirmPopup.ConfirmPopupView;

namespace Tests;

public class PopupTests
{
    [Fact]
    public void A_question_has_closed_when_its_answer_is_heard()
    {
        using var game = new HeadlessGame();
        var popup = TheGame.GetClass<ConfirmPopupPresenter>();
        var answers = new List<string>();
        // The title goes into both answers, so the log tells which question was answered and how.
        void Ask(string title) => popup
            .LoadAndShowWindow(title, "", "Yes", StyleEnum.Yellow, () => Answer($"yes {title}"), () => Answer($"no {title}"), default)
            .Forget();
        void Answer(string answer)
        {
            answers.Add(answer);
            // Asks again from inside the answer. That works just if the popup has finished closing
            // by then, or the close would take the second question with it. The count stops the
            // second answer from asking a third.
            if (answers.Count == 1) Ask("second");
        }

        Ask("first");
        game.Run(.5);
        game.Click("confirmButton");
        Assert.Equal("second", game.See("titleLabel").Get<Text>()!.Value);
        game.App.Keyboard.Edit(EditCommand.Escape);
        Assert.Equal(["yes first", "no second"], answers);
        Assert.False(popup.IsShown);
    }

    [Fact]
    public async Task A_newer_message_cancels_the_wait_for_the_older()
    {
        using var game = new HeadlessGame();
        var popup = TheGame.GetClass<MessagePopupPresenter>();
        // ShowAndWait is called on a window that has already been loaded, so loading comes first.
        await popup.LoadWindow(default);
        var first = popup.ShowAndWait("general_btn_info", "no such key", "general_btn_ok", default);
        // A known key is translated, and an unknown one is shown as it stands.
        Assert.Equal(["Info", "no such key"], ((string[])["title", "message"]).Select(name => game.See(name).Get<Text>()!.Value));
        var second = popup.ShowAndWait("general_btn_info", "general_btn_info", "general_btn_ok", default);
        Assert.True(first.IsCanceled);
        game.App.Keyboard.Edit(EditCommand.Enter);
        await second;
        // The answer ends the wait but does not close the window, which stays with the caller.
        Assert.True(popup.IsShown);
    }

    [Fact]
    public async Task A_new_hint_takes_the_place_of_the_old_one()
    {
        using var game = new HeadlessGame();
        var hint = TheGame.GetClass<HintPresenter>();
        TheGame.GetClass<ConfirmPopupPresenter>().LoadAndShowWindow("", "", "", StyleEnum.Blue, null, null, default).Forget();
        var first = hint.SafeLoadAndShowWindow("one", HintTypeEnum.Bad);
        game.Run(1);
        var second = hint.SafeLoadAndShowWindow("two", HintTypeEnum.Good);
        // The older hint's task must end when it is replaced, or this line would wait for good.
        await first;
        game.Run(3);
        // The second hint is still up after 3 seconds and gone .4 later. Its time counts from its
        // own showing, not from that of the first.
        Assert.Equal("two", game.See("Popups/HintView/text").Get<Text>()!.Value);
        game.Run(.4);
        await second;
        Assert.False(hint.IsShown);
    }
}
