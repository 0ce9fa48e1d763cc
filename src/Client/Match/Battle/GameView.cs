using Halden.Ui;

namespace Halden.Match.Battle;

/// <summary>What the windows of all kinds of matches share.</summary>
public abstract class GameView : BaseView;
