Console.Error.WriteLine("Nothing to show yet.");
