// Starts the editor page.
import './styles/editor.css';
