// What the state of social media shows: loaded when it is first opened.
import './social-media-module/social-media-module.component';
