namespace Halden.Ui;

/// <summary>What a presenter tells its view.</summary>
public interface IWindow
{
    void OnShow();
    void OnHide();
}
